using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>Knows all bases and which of them are held.</summary>
[StandIn]
public sealed class BaseSegmentSystem : SystemBase, ISerializable
{
    private readonly List<BaseSegment> _active = [];

    /// <summary>Set by the world when it starts.</summary>
    public List<BaseSegment> BaseSegments { get; set; } = [];

    /// <summary>The held bases, in the order of the chain.</summary>
    public IReadOnlyList<BaseSegment> ActiveSegments
    {
        get
        {
            _active.Clear();
            foreach (var segment in BaseSegments)
                if (segment.IsAlive() && segment.IsActivated)
                    _active.Add(segment);
            return _active;
        }
    }

    public BaseSegment? GetBaseSegment(Vector3 position)
    {
        foreach (var segment in BaseSegments)
            if (segment.IsAlive() && segment.Contains(position))
                return segment;
        return null;
    }

    public override void Initialise(World world)
    {
        foreach (var segment in BaseSegments)
            segment.Bind(world);
    }

    /// <summary>The bases have no record yet: their scope stays empty, in old saves and in new ones.</summary>
    public void Serialize(JBScope scope) { }
}
