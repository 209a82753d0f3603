using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Lets a zombie stand about, look for targets and lures, and now and then begin to wander.</summary>
public class ZB_Idle : ZombieBehaviourSystem
{
    private const float Alarm = 0.5f;
    private const float WanderSeconds = 5;
    private const float LureShare = 0.1f;
    private const float FlockRadius = 5, FlockSeparation = 1, FlockForce = 1, FlockCluster = 0.05f;

    // The most that the flock can add to the pull of a lure.
    private const float MostFlock = FlockForce + FlockCluster;

    public ZombieBehaviourSystem? BehaviourWander;
    public ZombieBehaviourSystem? BehaviourAggressive;
    public ZombieBehaviourSystem? BehaviourAttack;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (enable)
            ZombieSystem?.GetVisualsInstance(index).CrossFadeAnimation("Idle");
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        var targets = ZombieTargetSystem!.Targets;
        var boids = new ZombieBoids(ZombieMapSystem!.ZombieMap, ZombieSystem.Zombies);
        var influence = new ZombieInfluenceMapInterface(ZombieMapSystem.InfluenceMaps);
        var random = CreateRandom(time);
        var chance = time.DeltaTime / WanderSeconds;
        foreach (var index in zombies)
        {
            ref readonly var zombie = ref records[index];
            if (ZombieSystem.GetZombieTemplateData(zombie).HasBehaviourFlag(ZombieBehaviourFlags.AttackInRange))
            {
                if (targets.IsNear(zombie.Position) && targets.GetNearestTarget(zombie.Position, GetSight(zombie.Position.X)) is >= 0 and var target)
                {
                    mutables.SetTarget(index, target);
                    Change(index, BehaviourAttack);
                    continue;
                }
                if (influence.GetAggression(index, zombie) > Alarm)
                {
                    Change(index, BehaviourAggressive);
                    continue;
                }
            }
            // The influence of the flock is costly, so it is only computed when the random number makes it matter.
            var luck = random.Float();
            var lure = influence.GetLureDelta(zombie.Position.XZ());
            if (luck >= ((1 + LureShare) * lure.Length() + MostFlock + 1) * chance)
                continue;
            var restless = Vector2.Abs(lure * LureShare + boids.GetBoidsForce(index, lure, FlockRadius, FlockSeparation, FlockForce, FlockCluster));
            if (luck < (MathF.Max(restless.X, restless.Y) + 1) * chance)
                Change(index, BehaviourWander);
        }
        CommitMutables();
    }

    /// <summary>How far a zombie sees, in metres: from 6 to about 9, depending on its x coordinate.</summary>
    internal static float GetSight(float x)
    {
        var bits = x == 0 ? 0 : BitConverter.SingleToInt32Bits(x);
        var share = (unchecked(-bits) >> 1 & 31) / 30f;
        return 3 * share * share + 6;
    }
}
