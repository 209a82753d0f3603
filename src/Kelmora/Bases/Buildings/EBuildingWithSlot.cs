using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>Carries a slot of its own, with all that is in it.</summary>
public sealed class EBuildingWithSlot : EBuilding, IEntityContainerSegmented, ISerializable
{
    public ESlotBase? NestedSlot;

    public void RegisterEntity(MonoEntity entity, bool enable) { }

    /// <summary>The slot is, or what it holds.</summary>
    public override bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => false;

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

    public void Serialize(JBScope scope) => (NestedSlot as ISerializable)?.Serialize(scope);
}
