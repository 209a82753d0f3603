/*
 * Plays the Emerge animation and holds a zombie in place for four seconds, after which GoOn queues
 * its planned behaviour for the commit that ends the pass.
 */
namespace Kelmora.Zombies;

/// <summary>Lets a zombie come out of the ground.</summary>
public class ZB_Emerge : ZB_Interlude
{
    private const float Seconds = 4;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable)
            return;
        ZombieSystem?.GetVisualsInstance(index).PlayAnimation("Emerge");
        // Replaces any earlier plan, so another one must be set after registration.
        OverrideNextBehaviour(index, NextBehaviour?.BehaviourId ?? 0);
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        var records = ZombieSystem!.Zombies.AsSpan();
        foreach (var index in zombies)
            if (records[index].GetTimeSinceBehaviour(time) > Seconds)
                GoOn(index);
        CommitMutables();
    }
}
