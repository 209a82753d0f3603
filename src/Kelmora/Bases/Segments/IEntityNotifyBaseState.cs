namespace Kelmora.Bases;

/// <summary>Follows the mode of the base that it stands in.</summary>
public interface IEntityNotifyBaseState
{
    void NotifyBaseMode(BaseSegment.Modes oldState, BaseSegment.Modes newState);
}
