using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A fixed place that holds one entity at most.</summary>
public class ESlotBase : MonoEntity, IEntityPulseEffect, IEntityBounds, IEntityContainerSegmented
{
    public SlotType? Type;

    /// <summary>The place where the held entity sits; null for the slot's own place.</summary>
    public Transform? Pivot;

    public int MaxCapacity = 1;

    /// <summary>An effect that shows that something can be put here.</summary>
    public SpritePulse? PulseEffect;

    private TimedEvent<MonoEntity> _boundItem;
    private List<IOnBound>? _onItemBoundListeners;

    /// <summary>Raised for each request to bind or release an entity, even when the request is refused.</summary>
    public event Action<MonoEntity>? OnItemBound;

    /// <summary>A listener that is told of each request to bind or release an entity, even when the request is refused.</summary>
    public interface IOnBound
    {
        void RegisterBoundItem(ESlotBase slot, MonoEntity entity, bool enable);
    }

    /// <summary>An entity to put in the slot, and the power level to check it with; -1 for the level of the base.</summary>
    public readonly record struct AcceptEntityInfo(MonoEntity Entity, int PowerOverride = -1)
    {
        public static implicit operator AcceptEntityInfo(MonoEntity entity) => new(entity);
    }

    public MonoEntity? BoundItem => _boundItem.Value is { } item && item.IsAlive() ? item : null;
    public float TimeSinceBound => _boundItem.TimeSinceEvent;
    public bool HasBoundItem => BoundItem is not null;
    public int GetBoundCount() => HasBoundItem ? 1 : 0;
    public bool IsCapped => GetBoundCount() >= MaxCapacity;
    public virtual Rect LocalBounds => Type?.Bounds ?? default;

    public bool Contains(MonoEntity? entity) => entity is not null && ReferenceEquals(entity, BoundItem);

    public Transform GetPivot() => Pivot ?? Transform;

    public virtual void SetPulseEffect(PulseModes mode) => PulseEffect?.SetPulseEffect(mode);

    /// <summary>Registers the slot in the world together with the entity that it holds, which stays in it.</summary>
    public override void RegisterSelf(bool enable)
    {
        var held = BoundItem;
        if (enable)
        {
            base.RegisterSelf(true);
            Segment?.RegisterSlot(this, true);
            _boundItem.SetNoNotify(null);
            held?.RegisterToWorld(true);
            return;
        }
        held?.RegisterToWorld(false);
        _boundItem.SetNoNotify(held);
        Segment?.RegisterSlot(this, false);
        base.RegisterSelf(false);
    }

    /// <summary>Called when this slot becomes or stops being the container of an entity.</summary>
    public virtual void RegisterEntity(MonoEntity entity, bool enable) => RegisterItem(entity, enable);

    public virtual bool AcceptsEntity(AcceptEntityInfo info) => false;

    /// <summary>Changes the supply that a building uses in this slot. True when it differs from that of its kind.</summary>
    public virtual bool ModifySupplyCost(ref ResourceSet supplyCost)
    {
        if (Type is not { EnableSupplyCost: false })
            return false;
        supplyCost = ResourceSet.None;
        return true;
    }

    /// <summary>Binds an entity to the slot or releases it. True when that changed anything.</summary>
    public virtual bool RegisterItem(MonoEntity item, bool enable)
    {
        var isChanged = enable ? Hold(item) : Release(item);
        if (_onItemBoundListeners is not null)
            WatcherList.Tell(_onItemBoundListeners, (this, item, enable),
                static (listener, change) => listener.RegisterBoundItem(change.Item1, change.item, change.enable));
        OnItemBound.Each(listener => listener(item));
        return isChanged;
    }

    /// <summary>Whether a soldier in this slot stands where he should.</summary>
    public virtual bool IsPositioned(MonoEntity source) => true;

    public void RegisterOnItemBound(IOnBound listener, bool enable)
    {
        (_onItemBoundListeners ??= []).AddRemove(listener, enable);
        if (BoundItem is { } item)
            listener.RegisterBoundItem(this, item, enable);
    }

    private bool Hold(MonoEntity item)
    {
        if (GetBoundCount() + 1 > MaxCapacity)
        {
            Log.Error($"Failed to bind {item} because over capacity", this);
            return false;
        }
        if (HasBoundItem)
            return false;
        _boundItem.Set(item);
        return true;
    }

    private bool Release(MonoEntity item)
    {
        if (!Contains(item))
            return false;
        _boundItem.Clear();
        return true;
    }
}
