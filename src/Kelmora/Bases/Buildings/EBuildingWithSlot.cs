using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>A building with a slot of its own, and whatever is in that slot.</summary>
public sealed class EBuildingWithSlot : EBuilding, IEntityContainerSegmented, ISerializable
{
    public ESlotBase? NestedSlot;

    /// <summary>True when the slot is empty, or what it holds fits in another slot of the base.</summary>
    public bool CanBeEmptied => NestedSlot?.BoundItem is not { } held || FindRoomFor(held) is not null;

    public void RegisterEntity(MonoEntity entity, bool enable) { }

    /// <summary>Selectable only on free ground. In a slot, a click selects the nested slot or what it holds.</summary>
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

    /// <summary>
    /// Moves what the slot holds to the nearest free slot, so that the building can be sold. False when there is none.
    /// </summary>
    public bool Empty()
    {
        if (NestedSlot?.BoundItem is not ESlottable held)
            return true;
        if (FindRoomFor(held) is not { } slot)
            return false;
        held.BindToSlot(slot, animateBind: true);
        return true;
    }

    /// <summary>Destroys what is still in the slot, too.</summary>
    public override void DestroySelf()
    {
        NestedSlot?.BoundItem?.DestroySelf();
        base.DestroySelf();
    }

    public void Serialize(JBScope scope) => (NestedSlot as ISerializable)?.Serialize(scope);

    /// <summary>The nearest slot that takes a turret, or a closed crate, which may stand wherever its turret may.</summary>
    private ESlotBase? FindRoomFor(MonoEntity held) => Segment?.FindSlotFor(Position, (held as ECrate)?.GetItemTemplate() ?? held);
}
