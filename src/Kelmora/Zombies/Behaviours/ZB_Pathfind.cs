using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Leads a zombie round all obstacles to a given place, and then hands it on to another behaviour.</summary>
public partial class ZB_Pathfind : ZombieBehaviourSystem
{
    private const float CornerReached2 = 0.1f;
    private const float StopsShort = 0.5f;

    public ZombieBehaviourSystem? DefaultNextBehaviour;

    /// <summary>What a zombie does that finds no way.</summary>
    public ZombieBehaviourSystem? DefaultFailBehaviour;

    private readonly List<Vector3> _found = [];

    public PathingData Pathing { get; } = new();

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (enable)
            ZombieSystem?.GetVisualsInstance(index).CrossFadeAnimation(Pathing.RequireIndex(index).Mode == Modes.Run ? "Run" : "Walk");
        else
            Pathing.Clear(index);
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        Pathing.Dispose();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        var mover = CreateMover();
        foreach (var index in zombies)
        {
            ref var zombie = ref records[index];
            if (!IsDue(index, zombie, time, out var seconds))
                continue;
            ref var instance = ref Pathing.RequireIndex(index);
            if (instance.PathPoints.length == 1 && !Search(index, ref zombie, ref instance))
                continue;
            var points = Pathing.GetPoints(instance);
            while (instance.Iterator < points.Length
                && Vector2.DistanceSquared(points[instance.Iterator].XZ(), zombie.Position.XZ()) <= CornerReached2)
                instance.Iterator++;
            if (instance.Iterator >= points.Length)
            {
                mutables.SetBehaviour(index, instance.NextBehaviour >= 0 ? instance.NextBehaviour : DefaultNextBehaviour?.BehaviourId ?? 0);
                continue;
            }
            var goal = points[instance.Iterator];
            var kind = ZombieSystem.GetZombieTemplateData(zombie);
            var move = mover.PerformZombieMovement(index, ref zombie, goal, seconds * (instance.Mode == Modes.Run ? kind.Speed : kind.WalkSpeed), 0);
            // A stuck zombie is put at the next corner; one that only waits for others goes on waiting.
            if (!move.IsValid && !move.IsPressed && ZombieSystem.Paths.TryFindGround(goal, out var ground))
                zombie.SetLocation(index, ground, mutables);
        }
        CommitMutables();
    }

    /// <summary>Replaces the destination with a way to it. False when the zombie has to wait, or there is no way.</summary>
    private bool Search(int index, ref ZombieData zombie, ref Instance instance)
    {
        var paths = ZombieSystem!.Paths;
        if (!paths.TryTake(BehaviourId, index))
            return false;
        if (!paths.IsWalkable(zombie.Position))
        {
            if (!paths.TryFindGround(zombie.Position, out var ground))
                return NotifyFail(index);
            zombie.SetLocation(index, ground, mutables);
        }
        if (!paths.TryFindGround(Pathing.GetPoints(instance)[0], out var goal) || !paths.FindPath(zombie.Position, goal, _found))
            return NotifyFail(index);
        if (_found.Count >= Terrain.NavSurface.MostCorners)
            Log.Error("Invalid corner count");
        if (_found.Count >= 2)
            _found[^1] += (_found[^2] - _found[^1]).Unit() * StopsShort;
        // A way of a single point would be taken for a destination.
        if (_found.Count == 1)
            _found.Add(_found[0]);
        Pathing.SetPoints(ref instance, _found);
        return true;
    }

    private bool NotifyFail(int index)
    {
        Change(index, DefaultFailBehaviour);
        return false;
    }
}
