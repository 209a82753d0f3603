using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A fixed place that holds one entity at most, and says which.</summary>
public class ESlotBase : MonoEntity, IEntityPulseEffect, IEntityBounds, IEntityContainerSegmented
{
    public SlotType? Type;

    /// <summary>Where the held entity sits; the slot itself when there is none.</summary>
    public Transform? Pivot;

    public int MaxCapacity = 1;

    /// <summary>Shows where something may be put.</summary>
    public SpritePulse? PulseEffect;

    private TimedEvent<MonoEntity> _boundItem;
    private List<IOnBound>? _onItemBoundListeners;

    /// <summary>Told of every request to bind or release, also of refused ones.</summary>
    public event Action<MonoEntity>? OnItemBound;

    /// <summary>Hears of every request to bind or release: a prompt to look again.</summary>
    public interface IOnBound
    {
        void RegisterBoundItem(ESlotBase slot, MonoEntity entity, bool enable);
    }

    /// <summary>What is to be put here, and the power level to go by; -1 for the one that the base has.</summary>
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

    /// <summary>What it holds joins and leaves the world with it, and stays in it.</summary>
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

    /// <summary>A container that takes an entity in comes here.</summary>
    public virtual void RegisterEntity(MonoEntity entity, bool enable) => RegisterItem(entity, enable);

    public virtual bool AcceptsEntity(AcceptEntityInfo info) => false;

    /// <summary>True when buildings here need another supply than their kind says.</summary>
    public virtual bool ModifySupplyCost(ref ResourceSet supplyCost)
    {
        if (Type is not { EnableSupplyCost: false })
            return false;
        supplyCost = ResourceSet.None;
        return true;
    }

    /// <summary>Holds or releases an entity; true when that changed anything.</summary>
    public virtual bool RegisterItem(MonoEntity item, bool enable)
    {
        var isChanged = enable ? Hold(item) : Release(item);
        if (_onItemBoundListeners is not null)
            WatcherList.Tell(_onItemBoundListeners, (this, item, enable),
                static (listener, change) => listener.RegisterBoundItem(change.Item1, change.item, change.enable));
        OnItemBound.Each(listener => listener(item));
        return isChanged;
    }

    /// <summary>A soldier who stands here is where he should be.</summary>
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
