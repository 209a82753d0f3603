/*
 * Stores which things have which tags, and an optional number for each such pair. The pairs are
 * held as a set for quick checks and as lists in both directions, and SetTag and ClearTag change
 * all three together. A number exists only along with its tag: SetValue adds the tag first, and
 * ClearTag drops the number. Changes are collected in sets of ids, from which UpdateFilters later
 * works out what to report.
 */
namespace Kelmora.WorldLogic;

public sealed partial class VariablesSystem
{
    /// <summary>A tag of a thing, by the ids of both.</summary>
    public readonly record struct VariableBinding(int CollectionId, int VariableId)
    {
        /// <summary>
        /// The shift comes before the XOR: collection 3 and variable 7 give 96 ^ 7 = 103. Different
        /// pairs may share a hash, as equality still compares both ids.
        /// </summary>
        public override int GetHashCode() => VariableId ^ CollectionId << 5;
    }

    /// <summary>
    /// The tags and values of all things, and the changes of which the listeners haven't been notified yet.
    /// </summary>
    public sealed class CollectionData
    {
        /// <summary>
        /// Shared by all ids without a list, so it must never be changed.
        /// </summary>
        private static readonly List<int> Nobody = [];

        private readonly Dictionary<int, List<int>> _collectionTags = [];
        private readonly Dictionary<int, List<int>> _tagCollections = [];
        private readonly HashSet<VariableBinding> _tagBindings = [];
        private readonly Dictionary<VariableBinding, int> _variableBindings = [];

        internal HashSet<int> ChangedTags { get; set; } = [];
        internal HashSet<int> ChangedVariables { get; set; } = [];

        /// <summary>The ids of things whose tags have changed since the filters were last updated.</summary>
        internal HashSet<int> ChangedCollections { get; } = [];

        public bool HasTag(int id, int variableId) => _tagBindings.Contains(new(id, variableId));
        public bool HasTags(int id) => GetTags(id).Count > 0;

        /// <summary>
        /// Returns the stored list itself, so changing tags while looping over it with foreach
        /// would throw.
        /// </summary>
        internal List<int> GetTags(int id) => _collectionTags.GetValueOrDefault(id, Nobody);
        internal List<int> GetCollections(int variableId) => _tagCollections.GetValueOrDefault(variableId, Nobody);

        public void SetTag(int id, int variableId)
        {
            // Stops duplicates in the lists, and a tag that is already there isn't reported as
            // changed.
            if (!_tagBindings.Add(new(id, variableId)))
                return;
            Require(_collectionTags, id).Add(variableId);
            Require(_tagCollections, variableId).Add(id);
            MarkChanged(id, variableId);
        }

        public void ClearTag(int id, int variableId)
        {
            var binding = new VariableBinding(id, variableId);
            if (!_tagBindings.Remove(binding))
                return;
            // Both lists must exist here, since only SetTag adds a binding and it creates them.
            _collectionTags[id].Remove(variableId);
            _tagCollections[variableId].Remove(id);
            MarkChanged(id, variableId);
            if (_variableBindings.ContainsKey(binding))
                ClearValue(id, variableId);
        }

        public void ClearTags(int id)
        {
            var tags = GetTags(id);
            // ClearTag shortens this same list, which ends the loop.
            while (tags.Count > 0)
                ClearTag(id, tags[^1]);
        }

        /// <summary>
        /// Gives 0 when no value is stored, the same as for a stored 0.
        /// </summary>
        public int GetValue(int id, int variableId) => _variableBindings.GetValueOrDefault(new(id, variableId));

        public void SetValue(int id, int variableId, int value)
        {
            SetTag(id, variableId);
            _variableBindings[new(id, variableId)] = value;
            ChangedVariables.Add(variableId);
        }

        /// <summary>
        /// Leaves the tag in place.
        /// </summary>
        public void ClearValue(int id, int variableId)
        {
            _variableBindings.Remove(new(id, variableId));
            ChangedVariables.Add(variableId);
        }

        private void MarkChanged(int id, int variableId)
        {
            ChangedTags.Add(variableId);
            ChangedCollections.Add(id);
        }

        private static List<int> Require(Dictionary<int, List<int>> lists, int key)
        {
            if (!lists.TryGetValue(key, out var list))
                lists[key] = list = [];
            return list;
        }
    }
}
