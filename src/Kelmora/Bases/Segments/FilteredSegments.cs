using Kelmora.Foundation;
using Kelmora.WorldLogic;

namespace Kelmora.Bases;

/// <summary>The bases that a filter selects by their tags; without a filter, all lit bases.</summary>
public readonly struct FilteredSegments : IDisposable
{
    public FilteredSegments(World world, VariablesFilter? filter, List<BaseSegment> segments)
    {
        World = world;
        Filter = filter;
        Segments = segments;
        ListIsTemporary = segments.Count == 0;
        if (!ListIsTemporary)
            return;
        if (filter is null)
        {
            segments.AddRange(world.BaseSegmentSystem?.ActiveSegments ?? []);
            return;
        }
        using var found = new StaticList<Component>();
        world.VariablesSystem?.FindComponents(filter, found);
        foreach (var component in found)
            if (component is BaseSegment segment)
                segments.Add(segment);
    }

    public World World { get; }
    public VariablesFilter? Filter { get; }
    public List<BaseSegment> Segments { get; }

    /// <summary>True when the list was empty before. It is emptied again on disposal.</summary>
    public bool ListIsTemporary { get; }

    public void Dispose()
    {
        if (ListIsTemporary)
            Segments?.Clear();
    }
}
