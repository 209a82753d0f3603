namespace Kelmora.WorldLogic;

/// <summary>
/// An object that is notified by a progression when it should be present or not, instead of being switched on and off.
/// </summary>
public interface IProgressionTarget
{
    void SetProgressionValue(WorldProgression progression, bool enabled);
}
