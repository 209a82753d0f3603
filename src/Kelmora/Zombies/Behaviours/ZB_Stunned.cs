using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Drawn to a point and held there, dazed.</summary>
public class ZB_Stunned : ZombieBehaviourSystem
{
    private const float Seconds = 2;
    private const float Reached2 = 0.01f;
    private const float SlowestPull = 0.2f;

    public ZombieBehaviourSystem? BehaviourAggressive;

    /// <summary>For those who still have a target.</summary>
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
            // Who cannot get there, or finds the place taken, is there as well.
            var isThere = distance2 < Reached2 || !Pull(index, ref zombie, to, MathF.Sqrt(distance2), time.DeltaTime, crowd, mover);
            if (isThere && zombie.GetTimeSinceBehaviour(time) > Seconds)
                Change(index, ZombieTargetSystem!.Targets.TryGetValue(zombie.TargetId, out _) ? BehaviourAttack : BehaviourAggressive);
        }
        CommitMutables();
    }

    private static bool Pull(
        int index, ref ZombieData zombie, Vector3 to, float distance, float seconds, in ZombieCrowd crowd, in ZombieMoveInterface mover)
    {
        var speed = (distance < 1 ? distance : 1) + SlowestPull;
        var step = to.Length() is var length && length > speed * seconds ? to * (speed * seconds / length) : to;
        var place = zombie.Position + step;
        return !crowd.IsTaken(index, place.XZ()) && mover.SetPosition(index, ref zombie, place);
    }
}
