/*
 * Plays the fall when a zombie enters, and waits in OnUpdate until its time is over. The zombies
 * that are due are gathered in a list, burst if their kind does so, and are then removed. The list
 * is emptied before OnUpdate ends, so it carries nothing over.
 */
using Kelmora.Units;

namespace Kelmora.Zombies;

/// <summary>Lets a dead zombie fall, and then removes it. Some kinds burst at the end.</summary>
public class ZB_Death : ZombieBehaviourSystem
{
    private const float Seconds = 2;
    private const int BurstDamage = 5;
    private const float BurstRadius = 2;

    private readonly List<int> _deletedZombies = [];

    protected override bool IsUninterruptable => true;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).CrossFadeAnimation("Death");
        // A dead zombie gives up its target as soon as it enters, not when it is removed.
        ZombieSystem.StateManager.SetZombieTarget(index, ref zombie, ZTargetSystem.NoTarget);
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        foreach (var index in zombies)
            if (ZombieSystem!.Zombies[index].GetTimeSinceBehaviour(time) >= Seconds)
                _deletedZombies.Add(index);
        // A second loop, so that no zombie is removed while zombies is being enumerated.
        foreach (var index in _deletedZombies)
        {
            // An error in a burst is logged, and the zombie is removed all the same, as are those
            // after it.
            try
            {
                if (ZombieSystem!.GetZombieTemplateData(index).HasBehaviourFlag(ZombieBehaviourFlags.Boomer))
                    Burst(index);
            }
            catch (Exception error) { Log.Exception(error, this); }
            ZombieSystem!.RemoveZombie(index);
        }
        _deletedZombies.Clear();
    }

    private void Burst(int index)
    {
        if (World is null)
            return;
        var position = ZombieSystem!.Zombies[index].Position;
        World.Effects?.SpawnParticleAt(ZombieSystem.ZombieExplosion, position);
        // Names the zombie as the source of the damage, so it has to be built before the zombie is
        // removed.
        var source = GenericTarget.FromZombieId(ZombieSystem, ZombieSystem.PackZombieId(index));
        var dealt = World.IssueDamageArea(new DamageEvent(BurstDamage, position, default, source), BurstRadius, GenericTarget.TargetTypes.AllPlayer);
        World.ChallengeSystem?.NotifyBloomerDamage(dealt);
    }
}
