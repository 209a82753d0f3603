namespace Kelmora.Bases;

/// <summary>An entity that is told when the mode of its base changes.</summary>
public interface IEntityNotifyBaseState
{
    void NotifyBaseMode(BaseSegment.Modes oldState, BaseSegment.Modes newState);
}
