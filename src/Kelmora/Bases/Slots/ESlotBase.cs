namespace Kelmora.Bases;

/// <summary>A place that holds one entity.</summary>
[StandIn]
public class ESlotBase : MonoEntity, IEntityContainerSegmented
{
    public Transform? Pivot;

    public MonoEntity? BoundItem { get; protected set; }
    public bool IsCapped => BoundItem is not null;

    public Transform GetPivot() => Pivot ?? Transform;

    public virtual bool AcceptsEntity(AcceptEntityInfo info) => false;
    public virtual void RegisterEntity(MonoEntity entity, bool enable) => BoundItem = enable ? entity : null;

    /// <summary>What may come in, at the level of the base or at another.</summary>
    public readonly record struct AcceptEntityInfo(MonoEntity? Entity, int PowerOverride = -1)
    {
        public static implicit operator AcceptEntityInfo(MonoEntity? entity) => new(entity);
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            Segment?.RegisterSlot(this, false);
        base.RegisterSelf(enable);
        if (enable)
            Segment?.RegisterSlot(this, true);
    }
}
