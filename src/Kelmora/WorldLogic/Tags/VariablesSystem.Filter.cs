namespace Kelmora.WorldLogic;

public sealed partial class VariablesSystem
{
    /// <summary>Tags that a thing must have, all of them; without any it means nothing. Told apart by identity.</summary>
    public sealed class Filter(params string[] items)
    {
        public IReadOnlyList<string> Items { get; } = items;

        internal int[] VariableIds { get; } = GetVariableIds(items);
    }

    /// <summary>A thing came to match a filter, or no longer does.</summary>
    public readonly record struct Change(int ComponentId, bool IsAdded);

    /// <summary>What a follower of a filter has not heard yet, for foreach. Good only during the call that receives it.</summary>
    public readonly struct FilterChanges
    {
        private readonly Queue<Change> _changes;

        internal FilterChanges(Queue<Change> changes) => _changes = changes;

        public Enumerator GetEnumerator() => new(_changes);

        /// <summary>Takes what it hands out: a call in the middle of another goes on where that one stands.</summary>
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
