/*
 * Pulls each zombie toward its own entry in the shared array of target locations, which must hold
 * the point to be drawn to. Pull takes one step per pass, slower near the point. Once the zombie
 * is there or held up, and its time is over, it changes to attack if its target still exists, and
 * otherwise to the aggressive behaviour.
 */
using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Draws a zombie to a point and holds it there, dazed.</summary>
public class ZB_Stunned : ZombieBehaviourSystem
{
    /// <summary>
    /// Counted from the start of the behaviour, not from arrival.
    /// </summary>
    private const float Seconds = 2;
    private const float Reached2 = 0.01f;
    private const float SlowestPull = 0.2f;

    public ZombieBehaviourSystem? BehaviourAggressive;

    /// <summary>What a zombie does afterwards that still has a target.</summary>
    public ZombieBehaviourSystem? BehaviourAttack;

    protected override bool IsUninterruptable => true;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).CrossFadeAnimation("Stunned");
        ZombieSystem.RequireTargetLocationArray(index);
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        var sources = ZombieSystem.RequireTargetLocationArray(0);
        var crowd = new ZombieCrowd(ZombieSystem, ZombieMapSystem!.ZombieMap);
        var mover = CreateMover();
        foreach (var index in zombies)
        {
            ref var zombie = ref records[index];
            var to = sources[index] - zombie.Position;
            var distance2 = to.XZ().LengthSquared();
            // A zombie that cannot get there, or finds the place taken, counts as arrived.
            var isThere = distance2 < Reached2 || !Pull(index, ref zombie, to, MathF.Sqrt(distance2), time.DeltaTime, crowd, mover);
            // Both conditions must hold, so a zombie that is still being drawn is not let go,
            // however long it takes.
            if (isThere && zombie.GetTimeSinceBehaviour(time) > Seconds)
                Change(index, ZombieTargetSystem!.Targets.TryGetValue(zombie.TargetId, out _) ? BehaviourAttack : BehaviourAggressive);
        }
        CommitMutables();
    }

    private static bool Pull(
        int index, ref ZombieData zombie, Vector3 to, float distance, float seconds, in ZombieCrowd crowd, in ZombieMoveInterface mover)
    {
        // Slows down within the last unit, while SlowestPull keeps the speed from fading to
        // nothing: 1.2 from afar, 0.7 at a distance of 0.5.
        var speed = (distance < 1 ? distance : 1) + SlowestPull;
        // A step never goes past the point: at speed 0.7 and 0.1 seconds it is at most 0.07 long,
        // and a shorter way is taken whole.
        var step = to.Length() is var length && length > speed * seconds ? to * (speed * seconds / length) : to;
        var place = zombie.Position + step;
        return !crowd.IsTaken(index, place.XZ()) && mover.SetPosition(index, ref zombie, place);
    }
}
