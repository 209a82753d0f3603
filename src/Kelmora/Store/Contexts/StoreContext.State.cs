using Kelmora.Foundation;

namespace Kelmora.Store;

// What all purchases together come to.
public partial class StoreContext
{
    private readonly List<IWatcher> _watchers = [];
    private readonly List<IModificationSustained> _sustained = [];
    private bool _isDirty;
    private int _holds;

    /// <summary>Told after the state was built anew.</summary>
    public interface IWatcher
    {
        void NotifyStoreChanged(StoreContext context);
    }

    /// <summary>While one is open the state waits; with the last it is built, if anything changed.</summary>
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

    /// <summary>What the purchases come to is worked out once, when the hold ends.</summary>
    public Hold BeginHold() => new(this);

    public void MarkStateDirty()
    {
        _isDirty = true;
        if (_holds == 0)
            ForceUpdateState();
    }

    /// <summary>Builds the state and tells the watchers.</summary>
    public virtual void ForceUpdateState()
    {
        _isDirty = false;
        Apply();
        _watchers.RemoveAll(static watcher => !watcher.IsAlive());
        WatcherList.Tell(_watchers, this, static (watcher, context) => watcher.NotifyStoreChanged(context));
    }

    /// <summary>A watcher added twice is told twice.</summary>
    public void RegisterWatcher(IWatcher watcher, bool enable) => WatcherList.Register(_watchers, watcher, enable);

    /// <summary>Something else than a purchase takes part in the state for as long as it is registered.</summary>
    public void RegisterSustainedModification(IModificationSustained modification, bool enable)
    {
        _sustained.AddRemove(modification, enable);
        MarkStateDirty();
    }

    /// <summary>Carries out the continuous commands of everything owned, then what others add.</summary>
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

/// <summary>A store whose purchases change a record of factors, rates and levels.</summary>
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
