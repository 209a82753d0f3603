namespace Kelmora.Bases;

/// <summary>A place that holds one entity.</summary>
[StandIn]
public class ESlotBase : MonoEntity
{
    public MonoEntity? BoundItem { get; protected set; }
}
