/*
 * Moves a horde along a network of roads, one pass at a time. Initialise copies Path into
 * NativeSpline, sets its points on the ground and allocates the tables kept per segment. OnUpdate
 * then finds where each due zombie is on the roads, takes it a step toward a point farther along,
 * and stores its place with SetWalker. Zombies near a fence or a base to attack change to
 * BehaviourHostile, strays go to BehaviourPathing and come back later, and those at the end or
 * stuck go through Terminate.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Lets zombies follow the roads of the horde, each a little beside the middle, until there is something to attack.</summary>
public partial class ZB_DirectorPath : ZombieBehaviourSystem
{
    /// <summary>
    /// The square of five metres, because it is compared with a squared distance.
    /// </summary>
    private const float Stray2 = 5 * 5;
    private const float LookAhead = 1;
    private const float FenceSight = 3;
    private const uint FirstRandom = 0xC6E5747A;

    public ZombiePathing? Path;

    /// <summary>For zombies at the end of the roads, or stuck; null removes them.</summary>
    public ZombieBehaviourSystem? BehaviourTermination;

    /// <summary>For zombies near a fence, or near a base to attack.</summary>
    public ZombieBehaviourSystem? BehaviourHostile;

    /// <summary>Brings stray zombies back to the roads.</summary>
    public ZB_Pathfind? BehaviourPathing;

    /// <summary>The roads as plain arrays.</summary>
    [NotAuthored] public SplineBaseNative NativeSpline;

    private readonly List<int> _removed = [];

    // Bases may register their fences before the roads are ready.
    private readonly List<int> _earlyFences = [];
    private NativeList<PackedWalker> _pathWalkers = new(512);
    private NativeArray<int> _segmentRegistrations;
    private NativeArray<SegmentMeta> _segmentMetadata;
    private RandomSequence _random = new(FirstRandom);

    public override void Initialise()
    {
        base.Initialise();
        // Without a Path, NativeSpline is not created, and OnUpdate leaves such zombies alone.
        if (Path is null)
            return;
        Path.UpdateMetadata();
        NativeSpline.Initialise(Path);
        // The points are in the space of Path, so each is taken to world space, set on the ground
        // and taken back.
        if (World?.Navigation is { } surface)
            foreach (ref var point in NativeSpline.Points)
                point.Position = Path.InverseTransformPoint(surface.OnGround(Path.TransformPoint(point.Position)));
        // Both tables have one entry per segment, so they need the finished NativeSpline, and they
        // must exist before the early fences are registered.
        _segmentRegistrations.Allocate(NativeSpline.Segments.Length);
        _segmentMetadata.Allocate(NativeSpline.Segments.Length);
        foreach (var fence in _earlyFences)
            RegisterObstruction(fence, true);
        _earlyFences.Clear();
    }

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        while (_pathWalkers.Length <= index)
            _pathWalkers.Add(PackedWalker.Invalid);
        // This runs on leaving as well as on entering, so a zombie that leaves gives up its count
        // on its segment, and one that returns is looked up afresh.
        SetWalker(index, PackedWalker.Invalid);
        if (!enable || ZombieSystem is null)
            return;
        var visuals = ZombieSystem.GetVisualsInstance(index);
        if (!visuals.PlayAnimation("Run", _random.Float()))
            visuals.PlayAnimation("Walk", _random.Float());
        ZombieSystem.RequireTargetLocationArray(index);
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        NativeSpline.Dispose();
        // The two segment tables may never have been allocated, as Initialise stops early without
        // a Path.
        _segmentRegistrations.SafeDispose();
        _segmentMetadata.SafeDispose();
        _pathWalkers.Dispose();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0 || !NativeSpline.IsCreated)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        var mover = CreateMover();
        var random = CreateRandom(time);
        var (bases, targets) = (GetBaseMask(), GetTargetMask());
        foreach (var index in zombies)
        {
            ref var zombie = ref records[index];
            if (!IsDue(index, zombie, time, out var seconds))
                continue;
            if (!mover.EnsureValidLocation(index, ref zombie))
            {
                Terminate(index);
                continue;
            }
            // The offset follows from the seed and so stays the same in each pass. It is
            // subtracted to compare a zombie with the middle of the road and added to get its
            // goal. Seed 192 gives 0.5 on X and about -0.91 on Z.
            var beside = GetOffset(zombie.Seed);
            if (!TryFindPlace(index, zombie, beside, out var walker))
                continue;
            while (!NativeSpline.AdvanceToNearest(ref walker, zombie.Position - beside) && AdvanceToNextSegment(ref walker, ref random, bases)) { }

            var amount = seconds * ZombieSystem.GetZombieTemplateData(zombie).Speed;
            // Only the goal runs ahead; the place stored below is that of walker. At speed 2 and
            // 0.1 seconds the zombie may go 0.2, but aims 1.2 along the road.
            var ahead = walker;
            var left = amount + LookAhead;
            while (!NativeSpline.Advance(ref ahead, ref left) && AdvanceToNextSegment(ref ahead, ref random, bases)) { }
            var move = mover.PerformZombieMovement(index, ref zombie, NativeSpline.GetPosition(ahead) + beside, amount, 0.01f);
            // A zombie that only waits for others goes on later.
            if ((!move.IsValid && !move.IsPressed) || NativeSpline.IsTerminated(ahead))
            {
                Terminate(index);
                continue;
            }
            SetWalker(index, new PackedWalker((short)walker.SegmentI, (short)walker.PointI));
            // The chance grows with the time covered, so that the rate hardly depends on how often
            // a zombie is due: 0.1 seconds gives about one in ten.
            if (IsFenceNear(walker, zombie.Position) || IsAttacking(walker, targets, random.Float() < seconds))
                Change(index, BehaviourHostile);
        }
        CommitMutables();
        // Removal waits until the loop and the commit are done, so that neither meets a record
        // that is already gone.
        foreach (var index in _removed)
            ZombieSystem.RemoveZombie(index);
        _removed.Clear();
    }

    private void Terminate(int index)
    {
        if (BehaviourTermination is null)
            _removed.Add(index);
        else
            Change(index, BehaviourTermination);
    }

    /// <summary>How far beside the middle of the road a zombie walks: up to a metre each way.</summary>
    private static Vector3 GetOffset(uint seed) => new((seed & 255) / 128f - 1, 0, (seed >> 4 & 255) / 128f - 1);

    /// <summary>Finds where a zombie is on the roads. False for one that is far from them; it is sent back to them first.</summary>
    private bool TryFindPlace(int index, in ZombieData zombie, Vector3 beside, out SplineBaseNative.Walker walker)
    {
        var packed = _pathWalkers[index];
        walker = new SplineBaseNative.Walker(packed.SegmentI, packed.PointI);
        // A stored place is used without a search or a test for straying; both happen only after
        // registration has cleared it.
        if (walker.IsValid)
            return true;
        walker = NativeSpline.GetNearestPoint(zombie.Position - beside);
        if (!walker.IsValid)
            return false;
        var place = NativeSpline.GetPosition(walker);
        // Measured on the ground from the middle of the road: 3 metres by 4 gives 25, which still
        // counts as on the road. Without BehaviourPathing a stray walks straight toward the road.
        if (BehaviourPathing is null || Vector2.DistanceSquared(place.XZ(), zombie.Position.XZ()) <= Stray2)
            return true;
        // The destination and mode must be set before the switch, because ZB_Pathfind picks its
        // animation from the mode on registration. BehaviourId brings the zombie back here and has
        // to fit an sbyte.
        BehaviourPathing.Pathing.SetTargetLocation(index, place);
        BehaviourPathing.Pathing.SetMode(index, ZB_Pathfind.Modes.Run);
        BehaviourPathing.Pathing.SetNextBehaviour(index, BehaviourId);
        Change(index, BehaviourPathing);
        return false;
    }

    private bool IsFenceNear(in SplineBaseNative.Walker walker, Vector3 position) =>
        _segmentMetadata[walker.SegmentI].ObstrCount > 0
        && ZombieMapSystem!.ObstructionsMap.GetNearestPoint(position.XZ(), out _, FenceSight * FenceSight);

    private bool IsAttacking(in SplineBaseNative.Walker walker, ulong targets, bool isLucky) =>
        isLucky && (GetNodeMeta(NativeSpline.Segments[walker.SegmentI].FromNodeId).AttackBaseMask & targets) != 0;

    /// <summary>Notes where a zombie is on the roads, and counts the zombies on each segment.</summary>
    private void SetWalker(int index, PackedWalker walker)
    {
        ref var old = ref _pathWalkers[index];
        // Counts change only when the segment does: going from segment 2 to 3 takes one from 2 and
        // adds one to 3. The old place is needed for this, so it is overwritten last.
        if (old.SegmentI != walker.SegmentI && _segmentRegistrations.IsCreated)
        {
            if (old.SegmentI >= 0)
                _segmentRegistrations[old.SegmentI]--;
            if (walker.SegmentI >= 0)
                _segmentRegistrations[walker.SegmentI]++;
        }
        old = walker;
    }
}
