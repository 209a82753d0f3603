namespace Kelmora.Engine.Animation;

/// <summary>A state of a layer: one clip, or several that are mixed by two parameters.</summary>
public sealed class MotionState
{
    private readonly List<MotionPart> _parts = [];

    internal MotionState(string name, string tag)
    {
        Name = name;
        NameHash = AnimatorHash.Of(name);
        Tag = tag;
    }

    public string Name { get; }
    public int NameHash { get; }
    public string Tag { get; }

    public float Speed { get; set; } = 1;

    public List<IMotionListener> Listeners { get; } = [];

    /// <summary>The two parameters that decide how the state's clips are mixed.</summary>
    internal int AcrossHash { get; private set; }
    internal int AlongHash { get; private set; }

    internal List<MotionPart> Parts => _parts;

    /// <summary>
    /// True when at least one of the clips walks, so that the state is played at the speed of the walk.
    /// </summary>
    internal bool Walks { get; private set; }

    /// <summary>
    /// Mixes several clips by two parameters: the nearer the parameters come to a clip's own values, the more of that
    /// clip is seen.
    /// </summary>
    public MotionState Blend(string across, string along, params ReadOnlySpan<(AnimationClip Clip, float Across, float Along)> parts)
    {
        AcrossHash = AnimatorHash.Of(across);
        AlongHash = AnimatorHash.Of(along);
        foreach (var (clip, x, y) in parts)
        {
            _parts.Add(new(clip, new(x, y)));
            Walks |= clip.Stride > 0;
        }
        return this;
    }

    internal MotionState Show(AnimationClip? clip)
    {
        if (clip is not null)
            _parts.Add(new(clip, default));
        return this;
    }

    /// <summary>Fills in how much of each clip is seen at some values of the two parameters; the sum is 1.</summary>
    internal void Weigh(Vector2 at, Span<float> weights)
    {
        var sum = 0f;
        for (var i = 0; i < _parts.Count; i++)
        {
            // A clip's weight falls evenly from 1 at its own values to 0 at the values of each other clip.
            var weight = 1f;
            for (var j = 0; j < _parts.Count; j++)
                if (j != i)
                {
                    var way = _parts[j].Place - _parts[i].Place;
                    weight = MathF.Min(weight, 1 - Vector2.Dot(at - _parts[i].Place, way) / MathF.Max(way.LengthSquared(), 1e-6f));
                }
            sum += weights[i] = MathF.Max(weight, 0);
        }
        for (var i = 0; i < _parts.Count; i++)
            weights[i] = sum > 0 ? weights[i] / sum : 1f / _parts.Count;
    }
}
