using Kelmora.Bases;
using Kelmora.Engine.Animation;

namespace Kelmora.Units;

/// <summary>Leads a unit along a way to its goal, and keeps the way while the goal hardly moves.</summary>
internal struct UnitWalker
{
    private const float SnapRange = 10;
    private const float StepHeight = 2;
    private const float ClimbSpeed = 15;
    private const float LookAhead = 0.5f;
    private const float ArrivedSqr = 0.0001f;
    private const float SamePlaceSqr = 0.1f;
    private const float MoveEasing = 10;
    private const float ShortestTurnSqr = 0.01f;

    private static readonly int MoveXHash = AnimatorHash.Of("MoveX");
    private static readonly int MoveYHash = AnimatorHash.Of("MoveY");

    /// <summary>Seconds until a way is searched again after a search.</summary>
    private const float Patience = 0.5f;

    private BaseSegmentSystem.PathWalker _path;
    private Vector3 _nowhere;
    private float _patience;

    public readonly BaseSegmentSystem.PathWalker Path => _path;
    public readonly bool HasPath => _path.IsValid;
    public readonly Vector3 Destination => _path.Destination;

    /// <summary>The place on the way to which the unit looks.</summary>
    public readonly Vector3 Next => _path.GetPositionIn(LookAhead);

    /// <summary>Leads the unit to a goal. A new way is searched only when the present one does not lead there.</summary>
    /// <param name="lead">The way of another unit with which this one stays together.</param>
    public void LeadTo(World world, Vector3 from, Vector3 goal, in BaseSegmentSystem.PathWalker lead = default)
    {
        if (Ground.DistanceSqr(goal, from) < ArrivedSqr)
        {
            Release();
            // A unit that has arrived may set out again at once, also to the same goal.
            _patience = 0;
            return;
        }
        if (_path.IsValid && _path.IsAtEnd)
        {
            Release();
            return;
        }
        if (world.SampleNavPosition(goal, out var hit, SnapRange))
            goal = hit.position;
        if (Ground.DistanceSqr(goal, from) < ArrivedSqr)
            Release();
        else if (_path.IsValid ? Ground.DistanceSqr(_path.Destination, goal) > SamePlaceSqr
            : Clock.Time >= _patience || Ground.DistanceSqr(_nowhere, goal) > SamePlaceSqr)
            Begin(world, from, goal, lead);
    }

    public void Begin(World world, Vector3 from, Vector3 goal, in BaseSegmentSystem.PathWalker lead = default)
    {
        Release();
        if (world.BaseSegmentSystem is { } segments)
            _path = new BaseSegmentSystem.PathWalker(segments.ComputePathNoFences(from, goal, lead));
        // Set even when a way was found: it may end before the goal, and would then be searched anew in every frame.
        _nowhere = goal;
        _patience = Clock.Time + Patience;
    }

    public void Release()
    {
        _path.Dispose();
        _path = default;
    }

    /// <summary>
    /// Moves the unit by one frame's step, turning it by at most that many degrees. Returns the movement seen from the unit: sideways and
    /// ahead.
    /// </summary>
    public Vector2 Step(World world, Transform body, float speed, float turn)
    {
        if (!_path.IsValid)
            return default;
        var from = body.Position;
        _path.Resolve(from);
        _path.Advance(speed * Clock.FrameTime);
        var to = _path.Position;
        if (world.SampleNavPosition(to, out var hit, StepHeight))
            to.Y = Scalar.MoveTowards(from.Y, hit.position.Y, ClimbSpeed * Clock.FrameTime);
        body.Position = to;
        if (turn > 0 && (Next - to) with { Y = 0 } is var ahead && ahead.LengthSquared() > ShortestTurnSqr)
            body.Rotation = TurnToward(body.Rotation, Turn.Look(ahead), turn);
        var local = body.DirectionToLocal((to - from).Unit()) * speed;
        return new(-local.X, local.Z);
    }

    public static Quaternion TurnToward(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Turn.Between(from, to);
        return angle == 0 ? from : Quaternion.Slerp(from, to, MathF.Min(1, degrees / angle));
    }

    /// <summary>Eases the animation of the legs toward a movement.</summary>
    public static void Animate(Animator animator, Vector2 movement)
    {
        var current = new Vector2(animator.GetFloat(MoveXHash), animator.GetFloat(MoveYHash));
        var (way, most) = (movement - current, Clock.FrameTime * MoveEasing);
        if (way == default)
            return;
        current = way.Length() <= most ? movement : current + way * (most / way.Length());
        animator.SetFloat(MoveXHash, current.X);
        animator.SetFloat(MoveYHash, current.Y);
    }
}
