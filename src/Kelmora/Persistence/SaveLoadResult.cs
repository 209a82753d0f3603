/*
 * Names three outcomes; an unset value equals Success, being 0.
 */
namespace Kelmora.Persistence;

public enum SaveLoadResult
{
    Success = 0,
    NoData = 1,
    Failed = 2,
}
