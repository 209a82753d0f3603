using Kelmora.Foundation;

namespace Kelmora.Store;

// The state of the store, which is the combined effect of all purchases.
public partial class StoreContext
{
    private readonly List<IWatcher> _watchers = [];
    private readonly List<IModificationSustained> _sustained = [];
    private bool _isDirty;
    private int _holds;

    /// <summary>How many times the state was calculated.</summary>
    public int UpdateCount { get; private set; }

    /// <summary>Is notified when the state of a store was calculated again.</summary>
    public interface IWatcher
    {
        void NotifyStoreChanged(StoreContext context);
    }

    /// <summary>
    /// Delays the calculation of the store's state. When the last hold is disposed, the state is
    /// calculated if anything has changed.
    /// </summary>
    public readonly struct Hold : IDisposable
    {
        private readonly StoreContext? _store;

        public Hold(StoreContext? store)
        {
            _store = store;
            if (_store is not null)
                _store._holds++;
        }

        public void Dispose()
        {
            if (_store is not null && --_store._holds == 0 && _store._isDirty)
                _store.ForceUpdateState();
        }
    }

    /// <summary>Delays the calculation of the state until the returned hold is disposed.</summary>
    public Hold BeginHold() => new(this);

    public void MarkStateDirty()
    {
        _isDirty = true;
        if (_holds == 0)
            ForceUpdateState();
    }

    /// <summary>Calculates the state again, and notifies the watchers.</summary>
    public virtual void ForceUpdateState()
    {
        _isDirty = false;
        Apply();
        UpdateCount++;
        _watchers.RemoveAll(static watcher => !watcher.IsAlive());
        WatcherList.Tell(_watchers, this, static (watcher, context) => watcher.NotifyStoreChanged(context));
    }

    /// <summary>Adds or removes a watcher. A watcher that was added twice is notified twice.</summary>
    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    /// <summary>
    /// Adds or removes something that isn't a purchase, but changes the state while it is registered.
    /// </summary>
    public void RegisterSustainedModification(IModificationSustained modification, bool enable)
    {
        _sustained.AddRemove(modification, enable);
        MarkStateDirty();
    }

    /// <summary>Applies the continuous commands of all purchases, and then the registered modifications.</summary>
    protected virtual void Apply()
    {
        _holds++;
        try
        {
            for (var i = 0; i < _purchases.Count; i++)
                ApplyPurchase(_purchases[i].Item, _purchases[i].TiersPurchased);
            for (var i = 0; i < _sustained.Count; i++)
            {
                try { _sustained[i].Apply(this); }
                catch (Exception error) { Log.Exception(error, this); }
            }
        }
        finally
        {
            _isDirty = false;
            _holds--;
        }
    }

    public virtual void ApplyPurchase(StoreItem item, int tierCount)
    {
        for (var tier = 0; tier < tierCount; tier++)
            if (item.GetTier(tier).Modification is { } modification && !modification.Apply(this))
                Log.Error($"Unable to apply {modification} to {this}", this);
    }
}

/// <summary>A store whose state is a record of factors, rates and levels, which its purchases change.</summary>
public abstract class StoreContext<T> : StoreContext where T : struct
{
    protected T state = new();

    public ref readonly T State => ref state;

    protected virtual void SetIdentity() => state = new T();

    protected override void Apply()
    {
        SetIdentity();
        base.Apply();
    }
}
