namespace Kelmora.Bases;

/// <summary>A building of a base.</summary>
[StandIn]
public class EBuilding : MonoEntity
{
    public virtual bool IsPowered => Segment is { IsActivated: true };
}
