namespace Kelmora.WorldLogic;

// Finding things by their tags, once or continuously.
public sealed partial class VariablesSystem
{
    private readonly Dictionary<Filter, BoundFilter> _filterBindings = new(ReferenceEqualityComparer.Instance);
    private readonly List<Follower> _waiting = [];

    /// <summary>A filter that has callbacks, with the ids of all things that match.</summary>
    private sealed class BoundFilter(int[] variables)
    {
        public readonly int[] Variables = variables;
        public readonly HashSet<int> Results = [];
        public readonly List<Follower> Watchers = [];
    }

    private sealed class Follower(Action<FilterChanges> callback)
    {
        public readonly Action<FilterChanges> Callback = callback;
        public readonly Queue<Change> Changes = new();

        /// <summary>The number of changes that were ever added to the queue.</summary>
        public int Noted;

        public bool IsWaiting;
        public bool HasLeft;
    }

    /// <summary>Adds the ids of all things that have every tag.</summary>
    public void FindComponentIds(Filter filter, HashSet<int> found) => Find(filter.VariableIds, found);

    /// <inheritdoc cref="FindComponentIds(Filter, HashSet{int})"/>
    public void FindComponentIds(IReadOnlyList<string> names, HashSet<int> found) => Find(GetVariableIds(names), found);

    /// <summary>Adds all components that have every tag.</summary>
    public void FindComponents(Filter filter, List<Component> components) => Find(filter.VariableIds, components);

    /// <inheritdoc cref="FindComponents(Filter, List{Component})"/>
    public void FindComponents(IReadOnlyList<string> names, List<Component> components) => Find(GetVariableIds(names), components);

    /// <summary>
    /// Adds or removes a callback. After a frame it is called with the things that have started or
    /// stopped matching the filter.
    /// </summary>
    /// <param name="prewarm">
    /// Whether to call the callback at once with all things that match: as added when it is registered, as
    /// removed when it is deregistered.
    /// </param>
    public void RegisterFilter(Filter filter, Action<FilterChanges> callback, bool enable, bool prewarm)
    {
        UpdateFilters();
        if (_filterBindings.TryGetValue(filter, out var present))
            // The present callbacks are first notified of all changes so far, because the new one
            // starts with the current state.
            foreach (var other in present.Watchers.ToArray())
                Deliver(other);

        var isKnown = _filterBindings.TryGetValue(filter, out var bound);
        if (bound is null)
        {
            if (!enable)
                return;
            _filterBindings[filter] = bound = new(filter.VariableIds);
            Find(bound.Variables, bound.Results);
        }

        if (enable)
        {
            var follower = new Follower(callback);
            bound.Watchers.Add(follower);
            if (!prewarm && isKnown)
                return;
            TellResults(bound, follower, true);
            if (prewarm)
                Deliver(follower);
            return;
        }

        var leaving = bound.Watchers.FindLast(each => each.Callback == callback);
        if (leaving is null)
            return;
        bound.Watchers.Remove(leaving);
        if (bound.Watchers.Count == 0)
            _filterBindings.Remove(filter);
        if (prewarm)
        {
            TellResults(bound, leaving, false);
            Deliver(leaving);
        }
        leaving.HasLeft = true;
    }

    /// <summary>Notifies the watchers and then the callbacks of filters of all changes since the last time.</summary>
    private void Notify()
    {
        TellWatchers();
        UpdateFilters();
        while (_waiting.Count > 0)
            Deliver(_waiting[0]);
    }

    /// <summary>Updates the matches of all filters, and adds the changes to the queues of their callbacks.</summary>
    private void UpdateFilters()
    {
        var changed = Collections.ChangedCollections;
        if (changed.Count == 0)
            return;
        foreach (var bound in _filterBindings.Values)
            foreach (var id in changed)
            {
                var isMatch = HasAll(id, bound.Variables);
                if (isMatch == bound.Results.Contains(id))
                    continue;
                if (isMatch)
                    bound.Results.Add(id);
                else
                    bound.Results.Remove(id);
                foreach (var follower in bound.Watchers)
                    Note(follower, new(id, isMatch));
            }
        changed.Clear();
    }

    private void TellResults(BoundFilter bound, Follower follower, bool isAdded)
    {
        foreach (var id in bound.Results)
            Note(follower, new(id, isAdded));
    }

    private void Note(Follower follower, Change change)
    {
        follower.Changes.Enqueue(change);
        follower.Noted++;
        if (follower.IsWaiting)
            return;
        follower.IsWaiting = true;
        _waiting.Add(follower);
    }

    /// <summary>
    /// Calls a callback with the changes in its queue. A nested call during the callback gives it the rest, so that it
    /// gets every change before the id of a removed thing is used for another one.
    /// </summary>
    private void Deliver(Follower follower)
    {
        if (follower.Changes.Count > 0 && !follower.HasLeft)
        {
            var told = follower.Noted;
            try { follower.Callback(new(follower.Changes)); }
            catch (Exception error) { Log.Exception(error, this); }
            // Changes that the callback didn't read are dropped, but not those that were added during the call.
            while (follower.Changes.Count > follower.Noted - told)
                follower.Changes.Dequeue();
        }
        if (follower.IsWaiting && (follower.Changes.Count == 0 || follower.HasLeft))
        {
            _waiting.Remove(follower);
            follower.IsWaiting = false;
        }
    }

    private void Find(int[] variables, HashSet<int> found)
    {
        if (variables.Length == 0)
            return;
        foreach (var id in Collections.GetCollections(variables[0]))
            if (HasAll(id, variables))
                found.Add(id);
    }

    private void Find(int[] variables, List<Component> found)
    {
        if (variables.Length == 0)
            return;
        foreach (var id in Collections.GetCollections(variables[0]))
            if (HasAll(id, variables) && GetComponentById(id) is { } component)
                found.Add(component);
    }

    private bool HasAll(int id, int[] variables)
    {
        foreach (var variable in variables)
            if (!HasTag(id, variable))
                return false;
        return variables.Length > 0;
    }

    private static int[] GetVariableIds(IReadOnlyList<string> names)
    {
        var ids = new int[names.Count];
        for (var i = 0; i < ids.Length; i++)
            ids[i] = GetVariableId(names[i]);
        return ids;
    }
}
