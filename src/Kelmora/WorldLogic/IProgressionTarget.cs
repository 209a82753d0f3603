namespace Kelmora.WorldLogic;

/// <summary>Is there in some states of a progression, in a way of its own.</summary>
public interface IProgressionTarget
{
    void SetProgressionValue(WorldProgression progression, bool enabled);
}
