/*
 * Tells watchers about changed tags and values through hooks that map a variable id to the ids of
 * its watchers. A watcher needs its id from RegisterWatcher before it can hook variables.
 * TellWatchers takes the changes gathered in Collections, merges the watchers of those variables
 * into one set and calls them.
 */
namespace Kelmora.WorldLogic;

// Watchers, which are notified when a tag or its value changes on any thing.
public sealed partial class VariablesSystem
{
    private readonly PooledCollectionIds<IWatcher> _watcherIds = new();
    private readonly Dictionary<int, HashSet<int>> _variableWatchers = [];

    public interface IWatcher
    {
        void NotifyChanged(VariablesSystem variables);
    }

    public int RegisterWatcher(IWatcher watcher) => _watcherIds.Register(watcher);
    public int GetWatcherId(IWatcher watcher) => _watcherIds.GetId(watcher);

    public void DeregisterWatcher(IWatcher watcher)
    {
        var id = _watcherIds.Deregister(watcher);
        if (id == NotRegistered)
            return;
        // Freed ids are assigned again, so a hook left behind would pass to the next watcher that
        // gets this id.
        foreach (var watchers in _variableWatchers.Values)
            watchers.Remove(id);
        _watcherIds.Free(id);
    }

    public void RegisterVariableHook(int watcherId, string name) => RegisterVariableHook(watcherId, GetVariableId(name));

    public void RegisterVariableHook(int watcherId, int variableId)
    {
        if (!_variableWatchers.TryGetValue(variableId, out var watchers))
            _variableWatchers[variableId] = watchers = [];
        watchers.Add(watcherId);
    }

    /// <summary>
    /// Notifies each watcher once, however much has changed. Changes during the calls are reported the next time.
    /// </summary>
    private void TellWatchers()
    {
        var (tags, values) = (Collections.ChangedTags, Collections.ChangedVariables);
        if (_variableWatchers.Count == 0)
        {
            tags.Clear();
            values.Clear();
            return;
        }
        // Fresh sets are put in place before any call, so changes made by a watcher collect there
        // and don't disturb the loops below.
        Collections.ChangedTags = [];
        Collections.ChangedVariables = [];
        var told = new HashSet<int>();
        foreach (var changed in (ReadOnlySpan<HashSet<int>>)[tags, values])
            foreach (var variable in changed)
                if (_variableWatchers.TryGetValue(variable, out var watchers))
                    told.UnionWith(watchers);
        foreach (var id in told)
        {
            // A watcher deregistered by an earlier call gives null here and is skipped. An
            // exception is logged, so the remaining watchers are still told.
            try { _watcherIds.GetItem(id)?.NotifyChanged(this); }
            catch (Exception error) { Log.Exception(error, this); }
        }
    }
}
