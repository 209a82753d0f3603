using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building of a base.</summary>
[StandIn]
public class EBuilding : ESlottable, IEntityTyped, IEntityOnPowered, IEntityNotifyBaseState
{
    public BuildingType? Type;

    EntityType? IEntityTyped.Type => Type;

    public virtual bool IsPowered { get; private set; }
    public virtual bool IsHostile { get; private set; }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            Segment?.RegisterBuilding(this, false);
        base.RegisterSelf(enable);
        if (enable)
            Segment?.RegisterBuilding(this, true);
    }

    public virtual void NotifyPowered(IPoweredSource source, bool powered) => UpdateBuildingState();
    public virtual void NotifyBaseMode(BaseSegment.Modes oldState, BaseSegment.Modes newState) => UpdateBuildingState();

    public virtual void ComputeBuildingState(out bool powered, out bool hostile)
    {
        powered = IsRegistered && Segment is not { IsPowered: false };
        hostile = Segment is { IsHostile: true };
    }

    public virtual void UpdateBuildingState()
    {
        ComputeBuildingState(out var powered, out var hostile);
        (IsPowered, IsHostile) = (powered, hostile);
    }

    public ResourceSet ModifyIncome(ResourceSet income, bool jitter) => Segment?.ModifyIncome(income, jitter) ?? income;
}
