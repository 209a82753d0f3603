/*
 * Answers yes or no for one GenericTarget at a time.
 */
using Kelmora.Units;

namespace Kelmora;

public interface IEntityFilter
{
    bool ApplyFilter(GenericTarget target);
}
