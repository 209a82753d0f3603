namespace Kelmora.Engine.Animation;

/// <summary>
/// A movement written in code: key frames or functions that turn, move and scale the parts below an object, and marks
/// that listeners are told of. A part is named by its path, or by its name alone.
/// <code>
/// var nod = new AnimationClip("Nod", 0.6f).Turn("Head", (0, default), (0.2f, new(25, 0, 0)), (0.6f, default));
/// var spin = new AnimationClip("Spin", 2, loops: true).Turn("Wheel", share => new(0, 0, 360 * share));
/// </code>
/// </summary>
public sealed class AnimationClip : Asset
{
    // Steps per second for the tracks. Clips longer than SlowLength seconds move slowly and need fewer.
    private const float StepsPerSecond = 60, StepsPerSlowSecond = 20, SlowLength = 1.9f;

    private readonly List<ClipTrack> _tracks = [];
    private readonly List<ClipMark> _marks = [];

    public AnimationClip(string name, float length, bool loops = false)
    {
        Name = name;
        Length = length;
        IsLooping = loops;
    }

    /// <summary>The length of one round in seconds.</summary>
    public float Length { get; }

    public bool IsLooping { get; }

    /// <summary>
    /// The number of evenly spaced moments, from the start to the end, for which the tracks' values are computed.
    /// </summary>
    public int StepCount => Math.Max((int)MathF.Ceiling(Length * (Length > SlowLength ? StepsPerSlowSecond : StepsPerSecond)), 1) + 1;

    /// <summary>
    /// The distance that the feet cover in one round, in world units; 0 for a clip that doesn't walk. An animator plays
    /// a walking clip at the speed of the walk, so that the feet don't slide.
    /// </summary>
    public float Stride { get; init; }

    /// <summary>How tracks that are added after this setting go from one key to the next.</summary>
    public KeyEase Ease { get; set; } = KeyEase.Smooth;

    public IReadOnlyList<ClipMark> Marks => _marks;

    internal List<ClipTrack> Tracks => _tracks;
    internal List<ClipMark> MarkList => _marks;

    /// <summary>
    /// Adds a track that turns a part. Each key has a time in seconds, and pitch, yaw and roll in degrees.
    /// </summary>
    public AnimationClip Turn(string part, params ReadOnlySpan<(float Time, Vector3 Degrees)> keys) => Add(part, ClipTrack.Kinds.Turn, Follow(keys));

    /// <summary>Adds a track that turns a part.</summary>
    /// <param name="at">
    /// Gives pitch, yaw and roll in degrees for a share of the clip, from 0 at its start to 1 at its end.
    /// </param>
    public AnimationClip Turn(string part, Func<float, Vector3> at) => Add(part, ClipTrack.Kinds.Turn, at);

    public AnimationClip Move(string part, params ReadOnlySpan<(float Time, Vector3 Place)> keys) => Add(part, ClipTrack.Kinds.Place, Follow(keys));

    public AnimationClip Move(string part, Func<float, Vector3> at) => Add(part, ClipTrack.Kinds.Place, at);

    public AnimationClip Scale(string part, params ReadOnlySpan<(float Time, Vector3 Size)> keys) => Add(part, ClipTrack.Kinds.Size, Follow(keys));

    public AnimationClip Scale(string part, Func<float, Vector3> at) => Add(part, ClipTrack.Kinds.Size, at);

    /// <summary>
    /// Adds a mark: in each round, components that are <see cref="IAnimationEvents"/> are told when the clip reaches
    /// this time.
    /// </summary>
    public AnimationClip Tell(float time, string name, int value = 0)
    {
        _marks.Add(new(time, name, value));
        return this;
    }

    /// <summary>Places all parts below an object as the clip has them at a time, in seconds.</summary>
    public void Sample(Transform root, float time)
    {
        var share = ShareAt(time);
        foreach (var track in _tracks)
            if (ClipTrack.Find(root, track.Path) is { } part)
                Place(part, track, share);
    }

    /// <summary>
    /// The share of the clip played at a time, 0 to 1. The time may lie before the clip's start or after its end.
    /// </summary>
    internal float ShareAt(double time)
    {
        if (Length <= 0)
            return 1;
        var rounds = time / Length;
        return IsLooping ? (float)(rounds - Math.Floor(rounds)) : (float)Math.Clamp(rounds, 0, 1);
    }

    internal static void Place(Transform part, ClipTrack track, float share)
    {
        var value = track.At(share);
        switch (track.Kind)
        {
            case ClipTrack.Kinds.Turn: part.LocalRotation = new(value.X, value.Y, value.Z, value.W); break;
            case ClipTrack.Kinds.Place: part.LocalPosition = value.AsVector3(); break;
            default: part.LocalScale = value.AsVector3(); break;
        }
    }

    private AnimationClip Add(string part, ClipTrack.Kinds kind, Func<float, Vector3> at)
    {
        var count = StepCount;
        var steps = new Vector4[count];
        for (var i = 0; i < count; i++)
        {
            var value = at(i / (count - 1f));
            if (kind != ClipTrack.Kinds.Turn)
            {
                steps[i] = new(value, 0);
                continue;
            }
            var turn = Engine.Turn.Euler(value);
            steps[i] = new(turn.X, turn.Y, turn.Z, turn.W);
            // The same turn can be written as two opposite quaternions; neighbouring steps take those that are close
            // together.
            if (i > 0 && Vector4.Dot(steps[i], steps[i - 1]) < 0)
                steps[i] = -steps[i];
        }
        _tracks.Add(new(part, kind, steps.AsSpan().ContainsAnyExcept(steps[0]) ? steps : [steps[0]]));
        return this;
    }

    private Func<float, Vector3> Follow(ReadOnlySpan<(float Time, Vector3 Value)> keys)
    {
        var all = keys.ToArray();
        var ease = Ease;
        return share =>
        {
            var time = share * Length;
            for (var i = 0; i < all.Length; i++)
                if (time < all[i].Time)
                    return i == 0 ? all[0].Value
                        : Vector3.Lerp(all[i - 1].Value, all[i].Value, Eased((time - all[i - 1].Time) / (all[i].Time - all[i - 1].Time)));
            return all.Length == 0 ? default : all[^1].Value;
        };

        float Eased(float t) => ease switch
        {
            KeyEase.Smooth => t * t * (3 - 2 * t),
            KeyEase.Out => 1 - (1 - t) * (1 - t),
            _ => t,
        };
    }
}
