/*
 * Runs two passes over its zombies at each update. AdvanceStage first moves each attack along by
 * the time of the animation, then the loop in OnUpdate moves the zombies, starts attacks and deals
 * the damage. Approach walks a zombie along a way of corners, which Search renews when it is
 * outdated. The passes share _stages, whose Standing tells both how long a zombie has been stuck
 * and, below 0, that it is pushing on. Changes gathered in mutables are committed after the loop.
 */
using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Lets a zombie run to a target and strike it, in time with the animation.</summary>
public partial class ZB_Attack : ZombieBehaviourSystem
{
    private const float GivesUpAfter = 120;
    /// <summary>
    /// Shares of the Attack animation, from 0 to 1: the strike falls due at the first, and the
    /// attack ends at the second.
    /// </summary>
    private const float StrikesAt = 0.3f, StruckAt = 0.99f;

    // When the target has moved farther than the root of this, a new way is searched.
    private const float Moved2 = 0.9f;

    // Seconds until the way is searched again in any case: the crowd may have pushed the zombie off it, behind a rock.
    private const float KeepsTheWayFor = 4;

    /// <summary>
    /// Has to stay below the root of Reach2: a zombie that stops 0.9 from its target is then within
    /// the reach of 1 and can strike.
    /// </summary>
    private const float StandOff = 0.9f;
    private const float Reach2 = 1;

    // A zombie that has stood in a press for this many seconds stops running on the spot.
    private const float Patience = 0.25f;

    // Zombies can block each other for ever round a rock. So far from the target, a zombie that has stood for the first time pushes on for
    // the second, in seconds.
    private const float PushesAfter = 2, PushesFor = 1.5f;
    /// <summary>
    /// Nearer than 12 units, a zombie that stands is left waiting, since a crowd round the target
    /// is normal there.
    /// </summary>
    private const float Far2 = 12 * 12;

    public ZombieBehaviourSystem? NextBehaviour;

    private readonly Dictionary<int, PathingData> _pathing = [];
    private readonly Stack<PathingData> _spare = new();
    /// <summary>
    /// Indexed by zombie. It grows as needed and keeps old entries, so an entry has to be reset
    /// when a zombie enters.
    /// </summary>
    private NativeList<StageData> _stages = new(512);

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (ZombieSystem is null)
            return;
        // Stands before the check of enable, because the flags have to be cleared when the zombie
        // leaves.
        ZombieSystem.SetFlag(index, ref zombie, ZombieFlags.Attacking | ZombieFlags.RequireAnimFrames, enable);
        if (!enable)
        {
            // There is no way yet if the zombie leaves before its first Approach, which is what
            // creates one.
            if (_pathing.Remove(index, out var path))
                _spare.Push(path);
            return;
        }
        ZombieSystem.GetVisualsInstance(index).CrossFadeAnimation("Run");
        while (_stages.Length <= index)
            _stages.Add(default);
        _stages[index] = default;
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _pathing.Clear();
        _stages.Dispose();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        // Comes before the movement, so that a strike that falls due is dealt, or cancelled by a
        // move, in the same update.
        foreach (var index in zombies)
            AdvanceStage(index, ref _stages[index]);

        var records = ZombieSystem!.Zombies.AsSpan();
        var targets = ZombieTargetSystem!.Targets;
        var mover = CreateMover();
        var seconds = time.DeltaTime;
        foreach (var index in zombies)
        {
            ref var zombie = ref records[index];
            if (zombie.GetTimeSinceBehaviour(time) > GivesUpAfter || !targets.TryGetValue(zombie.TargetId, out var target))
            {
                Change(index, NextBehaviour);
                continue;
            }
            var destination = target.Location;
            // A target with an outline is approached at the point nearest to the zombie. The Y of
            // that flat point is the Z of the world.
            if (mover.ObstructionsMap.GetNearestPoint(zombie.TargetId, zombie.Position.XZ(), out var edge))
                destination = new Vector3(edge.Position.X, destination.Y, edge.Position.Y);

            ref var stage = ref _stages[index];
            var isNear = Vector2.DistanceSquared(zombie.Position.XZ(), destination.XZ()) <= Reach2;
            var speed = ZombieSystem.GetZombieTemplateData(zombie).Speed;
            // A zombie that strikes stays where it is for as long as it reaches the target.
            var hasMoved = !(isNear && stage.Stage != AttackStages.None)
                && Approach(index, ref zombie, destination, speed, seconds, isPushing: stage.Standing < 0, mover);
            // Below 0 the time runs on even while the zombie moves, so a push that starts at -1.5
            // lasts 1.5 seconds. From 0 on, a move sets it back to 0.
            stage.Standing = hasMoved && stage.Standing >= 0 ? 0 : stage.Standing + seconds;
            if (stage.Standing > PushesAfter && Vector2.DistanceSquared(zombie.Position.XZ(), destination.XZ()) > Far2)
                stage.Standing = -PushesFor;
            if (hasMoved)
            {
                // The target got out of reach during the attack: the animation plays to its end,
                // but a strike not yet dealt is dropped.
                if (stage.Stage != AttackStages.None)
                    stage.Stage = AttackStages.WaitComplete;
                continue;
            }
            if (!isNear)
                continue;
            // The turn is limited by the distance that the zombie could have walked in this time.
            ZombieMoveInterface.UpdateZombieFacing(index, ref zombie, destination - zombie.Position, speed * seconds * ZombieMoveInterface.TurnPerUnit);
            if (stage.Stage == AttackStages.None)
            {
                stage.Stage = AttackStages.BeginAttack;
            }
            else if (stage.Stage == AttackStages.ApplyStrike)
            {
                targets.ApplyDamage(zombie.TargetId, 1, index);
                // Leaving ApplyStrike at once limits an attack to one strike.
                stage.Stage = AttackStages.WaitComplete;
            }
        }
        CommitMutables();
    }

    /// <summary>
    /// Takes one step towards the destination, and returns false when the zombie got nowhere, which
    /// lets Standing grow. Until a way is found, Next gives null and the zombie heads straight for
    /// the destination.
    /// </summary>
    private bool Approach(int index, ref ZombieData zombie, Vector3 destination, float speed, float seconds, bool isPushing, in ZombieMoveInterface mover)
    {
        var amount = speed * seconds;
        if (!_pathing.TryGetValue(index, out var path))
            _pathing[index] = path = _spare.TryPop(out var spare) ? spare.Reset() : new PathingData();
        path.Age += seconds;
        // TryTake comes last, so that it is asked only when a search is wanted. If it refuses, the
        // zombie keeps its old way and asks again at the next update.
        if ((!path.HasTarget || path.IsExact != isPushing || path.Age > KeepsTheWayFor || Vector3.DistanceSquared(destination, path.Target) > Moved2)
            && ZombieSystem!.Paths.TryTake(BehaviourId, index))
            Search(index, ref zombie, destination, path, isPushing);

        var corner = path.Next(zombie.Position);
        var move = isPushing ? mover.PushOn(index, ref zombie, corner ?? destination, amount)
            : corner is { } next ? mover.PerformZombieMovement(index, ref zombie, next, amount, 0)
            : mover.PerformZombieMovement(index, ref zombie, destination, amount, StandOff);
        // The zombie has met another target on its way, and attacks that one from now on.
        if (move.TargetId >= 0)
            mutables.SetTarget(index, move.TargetId);
        return move.IsValid;
    }

    private void Search(int index, ref ZombieData zombie, Vector3 destination, PathingData path, bool isExact)
    {
        var paths = ZombieSystem!.Paths;
        // A zombie that was pushed off the walkable ground is put back first, so that the search
        // starts from a place that has ways.
        if (!paths.IsWalkable(zombie.Position) && paths.TryFindGround(zombie.Position, out var ground))
            zombie.SetLocation(index, ground, mutables);
        var goal = paths.TryFindGround(destination, out ground) ? ground : destination;
        // The destination is kept rather than the goal, because Approach compares it with later
        // destinations. A goal moved to the ground could differ by more than the limit and cause
        // constant searches.
        path.Search(paths, zombie.Position, goal, destination, isExact);
    }

    private void AdvanceStage(int index, ref StageData data)
    {
        var visuals = ZombieSystem!.GetVisualsInstance(index);
        if (data.Stage == AttackStages.None)
        {
            // A zombie that pushes on has a Standing below 0, and so it runs.
            visuals.RequireAnimation(data.Standing < Patience ? "Run" : "Idle");
            return;
        }
        if (data.Stage == AttackStages.BeginAttack)
        {
            visuals.CrossFadeAnimation("Attack");
            data.Stage = AttackStages.WaitStrike;
            return;
        }
        var time = visuals.GetNormalizedTimeForAnimation("Attack");
        // Without a time for the animation, it counts as finished, or the stage would wait for
        // ever.
        if (time == -1)
            time = 1;
        // One stage at most passes in an update. If the time jumps from 0.2 to 1, the strike is
        // still dealt now, and the attack ends at the next update.
        if (data.Stage == AttackStages.WaitStrike && time >= StrikesAt)
            data.Stage = AttackStages.ApplyStrike;
        else if (data.Stage == AttackStages.WaitComplete && time >= StruckAt)
            data.Stage = AttackStages.None;
    }
}
