namespace Kelmora.Rendering;

public partial class CustomizableModel
{
    /// <summary>A part that is worn. Parts with a higher priority come first.</summary>
    public readonly struct Binding(int basePriority, CustomizablePart part) : IEquatable<Binding>, IComparable<Binding>
    {
        public int BasePriority { get; } = basePriority;
        public CustomizablePart Part { get; } = part;
        public int Priority => BasePriority + Part.Priority;

        public bool Equals(Binding other) => ReferenceEquals(Part, other.Part) && Priority == other.Priority;
        public override bool Equals(object? obj) => obj is Binding other && Equals(other);
        public override int GetHashCode() => Priority;

        public int CompareTo(Binding other)
        {
            if (Equals(other))
                return 0;
            var order = Priority.CompareTo(other.Priority);
            if (order == 0)
                order = BasePriority.CompareTo(other.BasePriority);
            return order != 0 ? order
                : System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(Part)
                    .CompareTo(System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(other.Part));
        }
    }

    /// <summary>Compares parts so that the highest priority comes first.</summary>
    public sealed class PriorityComparer : IComparer<Binding>, IEqualityComparer<Binding>
    {
        public static readonly PriorityComparer Default = new();

        public int Compare(Binding x, Binding y) => y.Priority - x.Priority;
        public bool Equals(Binding x, Binding y) => x.Equals(y);
        public int GetHashCode(Binding binding) => binding.Priority;
    }

    /// <summary>Compares parts by their order in the combined mesh.</summary>
    public sealed class PartsOrder : IComparer<CustomizablePart>
    {
        public static readonly PartsOrder Default = new();

        public int Compare(CustomizablePart? x, CustomizablePart? y) => (x?.OrderId ?? 0) - (y?.OrderId ?? 0);
    }

    /// <summary>Chooses which parts are shown. Parts have to be passed in the order of their priority.</summary>
    public readonly struct PartsEnumerator() : IDisposable
    {
        private const int UsualKeywords = 32;

        /// <summary>The channels that shown parts have taken.</summary>
        public HashSet<int> Keywords { get; } = new(UsualKeywords);

        /// <summary>True to skip a part that is still loading, so that another part can be shown in its place.</summary>
        public bool UseFallbackIfNotLoaded { get; } = true;

        /// <summary>Takes the channels of a part, if they are free. True when the part is shown.</summary>
        public bool TryShow(CustomizablePart part)
        {
            if (UseFallbackIfNotLoaded && part.Mesh?.GetObjectNoLoad() is null)
                return false;
            foreach (var channel in part.ExclusiveChannels)
                if (Keywords.Contains(channel.GetHashCode()))
                    return false;
            foreach (var channel in part.WriteChannels)
                Keywords.Add(channel.GetHashCode());
            return true;
        }

        public void Dispose() => Keywords.Clear();
    }

    /// <summary>Lists all parts that are worn, even hidden ones.</summary>
    public void EnumerateParts(List<CustomizablePart> parts)
    {
        foreach (var binding in _bindings)
            parts.Add(binding.Part);
    }

    /// <summary>Lists the parts that are shown, and the channels that they take.</summary>
    public void EnumerateActiveParts(List<CustomizablePart> parts, ICollection<int>? keywords = null)
    {
        using var chosen = new PartsEnumerator();
        foreach (var binding in _bindings)
            if (chosen.TryShow(binding.Part))
                parts.Add(binding.Part);
        foreach (var part in DefaultParts?.Parts ?? [])
            if (chosen.TryShow(part))
                parts.Add(part);
        if (keywords is not null)
            foreach (var keyword in chosen.Keywords)
                keywords.Add(keyword);
    }
}
