using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>Carries a slot of its own, with all that is in it.</summary>
public sealed class EBuildingWithSlot : EBuilding, IEntityContainerSegmented, ISerializable
{
    public ESlotBase? NestedSlot;

    /// <summary>What its slot holds could stand somewhere else in the base.</summary>
    public bool CanBeEmptied => NestedSlot?.BoundItem is not { } held || FindRoomFor(held) is not null;

    public void RegisterEntity(MonoEntity entity, bool enable) { }

    /// <summary>In a slot, that is selected instead, or what it holds. On free ground nothing else leads to it.</summary>
    public override bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => Slot is null && IsRegistered;

    public override void SetContainer(IEntityContainer? container)
    {
        base.SetContainer(container);
        NestedSlot?.SetContainer(this);
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable && NestedSlot is { IsRegistered: true })
            NestedSlot.RegisterToWorld(false);
        base.RegisterSelf(enable);
        if (enable && NestedSlot is { IsRegistered: false } slot && ReferenceEquals(slot.Container, this))
            slot.RegisterToWorld(true);
    }

    /// <summary>Before it is sold, what it holds goes to the nearest free slot. False when there is none.</summary>
    public bool Empty()
    {
        if (NestedSlot?.BoundItem is not ESlottable held)
            return true;
        if (FindRoomFor(held) is not { } slot)
            return false;
        held.BindToSlot(slot, animateBind: true);
        return true;
    }

    /// <summary>Whatever is still in it ends with it.</summary>
    public override void DestroySelf()
    {
        NestedSlot?.BoundItem?.DestroySelf();
        base.DestroySelf();
    }

    public void Serialize(JBScope scope) => (NestedSlot as ISerializable)?.Serialize(scope);

    /// <summary>The slot that takes a turret, or a closed crate, which stands wherever its turret may.</summary>
    private ESlotBase? FindRoomFor(MonoEntity held) => Segment?.FindSlotFor(Position, (held as ECrate)?.GetItemTemplate() ?? held);
}
