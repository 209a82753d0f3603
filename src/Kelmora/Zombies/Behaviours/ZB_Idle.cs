using Kelmora.Foundation;

namespace Kelmora.Zombies;

/// <summary>Stands about, looks for targets and lures, and now and then starts to wander.</summary>
public class ZB_Idle : ZombieBehaviourSystem
{
    private const float Alarm = 0.5f;
    private const float WanderSeconds = 5;
    private const float LureShare = 0.1f;
    private const float FlockRadius = 5, FlockSeparation = 1, FlockForce = 1, FlockCluster = 0.05f;

    // The flock turns nobody by more than this on top of a lure.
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
            // The flock is asked only for the few whose luck makes it matter.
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

    /// <summary>From 6 to some 9 units, different from place to place.</summary>
    internal static float GetSight(float x)
    {
        var bits = x == 0 ? 0 : BitConverter.SingleToInt32Bits(x);
        var share = (unchecked(-bits) >> 1 & 31) / 30f;
        return 3 * share * share + 6;
    }
}
