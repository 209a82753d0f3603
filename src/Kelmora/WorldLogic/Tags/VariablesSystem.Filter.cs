namespace Kelmora.WorldLogic;

public sealed partial class VariablesSystem
{
    /// <summary>
    /// Selects the things that have all of these tags. Without tags it selects nothing. Filters
    /// are compared by identity.
    /// </summary>
    public sealed class Filter(params string[] items)
    {
        public IReadOnlyList<string> Items { get; } = items;

        internal int[] VariableIds { get; } = GetVariableIds(items);
    }

    /// <summary>A thing that has started or stopped matching a filter.</summary>
    public readonly record struct Change(int ComponentId, bool IsAdded);

    /// <summary>
    /// The changes of a filter of which a callback hasn't been notified yet, for use with foreach.
    /// Valid only during the call.
    /// </summary>
    public readonly struct FilterChanges
    {
        private readonly Queue<Change> _changes;

        internal FilterChanges(Queue<Change> changes) => _changes = changes;

        public Enumerator GetEnumerator() => new(_changes);

        /// <summary>
        /// Removes each change from the queue when it returns it, so that a nested call continues with the next change.
        /// </summary>
        public struct Enumerator
        {
            private readonly Queue<Change> _changes;
            private Change _current;

            internal Enumerator(Queue<Change> changes) => _changes = changes;

            public readonly Change Current => _current;

            public bool MoveNext() => _changes.TryDequeue(out _current);
        }
    }
}
