/*
 * Walks each zombie to one destination, chosen on its first due pass and kept in the shared array
 * of target locations. Arrival or a blocked way sends it to BehaviourIdle. Zombies with the
 * AttackInRange flag also leave early, for BehaviourAggressive when aggression is high, or for
 * BehaviourAttack when a target's fence is in the way.
 */
namespace Kelmora.Zombies;

/// <summary>Lets a zombie walk to a place near by, a little toward what draws it.</summary>
public class ZB_Wander : ZombieBehaviourSystem
{
    private const float Alarm = 0.5f;
    private const float Radius = 10;
    private const float LureForce = 0.5f;
    private const float Arrived = 0.1f;

    public ZombieBehaviourSystem? BehaviourIdle;
    public ZombieBehaviourSystem? BehaviourAggressive;
    public ZombieBehaviourSystem? BehaviourAttack;

    /// <summary>How far a zombie goes from where it was created, in metres; negative for no limit.</summary>
    public float MaxWanderDistance = -1;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).CrossFadeAnimation("Walk");
        // A default location means that none is chosen yet. Without this reset the zombie would
        // walk to whatever an earlier behaviour left in its entry.
        ZombieSystem.RequireTargetLocationArray(index)[index] = default;
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        var destinations = ZombieSystem.RequireTargetLocationArray(0);
        var influence = new ZombieInfluenceMapInterface(ZombieMapSystem!.InfluenceMaps);
        var mover = CreateMover();
        var targeting = CreateTargeting();
        targeting.MaxWanderDistance = MaxWanderDistance;
        targeting.ZombiesExtra = ZombieSystem.ZombieExtra;
        var random = CreateRandom(time);
        foreach (var index in zombies)
        {
            ref var zombie = ref records[index];
            if (!IsDue(index, zombie, time, out var seconds))
                continue;
            var kind = ZombieSystem.GetZombieTemplateData(zombie);
            var isAggro = kind.HasBehaviourFlag(ZombieBehaviourFlags.AttackInRange);
            if (isAggro && influence.GetAggression(index, zombie) > Alarm)
            {
                Change(index, BehaviourAggressive);
                continue;
            }
            // A reference, so that the choice is written to the array and lasts until the next
            // registration.
            ref var destination = ref destinations[index];
            if (destination == default)
                destination = targeting.GetTargetLocation(index, ref zombie, ref random, Radius, LureForce);
            var move = mover.PerformZombieMovement(index, ref zombie, destination, seconds * kind.WalkSpeed, Arrived);
            // Tested before IsValid, because a zombie stopped dead by a fence should attack and
            // not idle. Others ignore the target and walk on along the fence while they still get
            // somewhere.
            if (move.TargetId >= 0 && isAggro)
            {
                mutables.SetTarget(index, move.TargetId);
                Change(index, BehaviourAttack);
            }
            else if (!move.IsValid)
            {
                // IsValid is false both within 0.1 of the destination and when the step got
                // nowhere, so either ends the walk.
                Change(index, BehaviourIdle);
            }
        }
        CommitMutables();
    }
}
