using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>An entity that can sit in a slot: a building, a turret, a crate.</summary>
public class ESlottable : MonoEntity, IEntityDraggable, IEntitySlottable
{
    /// <summary>Set while the player drags the entity.</summary>
    [NotAuthored] public TimedEvent BeingDragged;

    public EntitySlottable Slottable = new();

    public ESlottable() => Slottable.Initialise(this);

    EntitySlottable IEntitySlottable.Slottable => Slottable;

    public ESlotBase? Slot => Slottable.Slot;

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        Slottable.Initialise(this);
    }

    public override void DestroySelf()
    {
        Slottable.Dispose();
        base.DestroySelf();
    }

    public virtual bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance) => false;

    /// <summary>Called when another entity is dropped on this one. True when that had an effect.</summary>
    public virtual bool AttemptInteractWith(MonoEntity other) => false;

    public virtual void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable)
    {
        BeingDragged.Set(enable);
        if (enable)
        {
            Slottable.BeginAnimation(EntitySlottable.Animations.None);
            return;
        }
        if (!IsRegistered)
            return;
        var drag = interaction.GetInstanceData(performance);
        if (drag?.Target is MonoEntity target && target.IsAlive() && AttemptInteractWith(target))
            return;
        if ((GetFreeSlot(drag?.Target) ?? GetFreeSlot(drag?.UserData)) is { } slot)
            BindToSlot(slot, animateBind: true);
        else if (Slot is not null)
            Slottable.BeginAnimation(EntitySlottable.Animations.SlotBind);
    }

    public void BindToSlot(ESlotBase slot, bool animateBind)
    {
        SetContainer(slot);
        // The entity has to stay when the building that it stood on is destroyed.
        if (slot is ESlotBuilding)
            Transform.SetParent(slot.Transform, keepWorldPlace: true);
        if (animateBind && Slot is not null)
            Slottable.BeginAnimation(EntitySlottable.Animations.SlotBind);
    }

    private static ESlotBase? GetFreeSlot(object? target) => target is ESlotBase { IsCapped: false, IsRegistered: true } slot && slot.IsAlive() ? slot : null;
}
