/*
 * Slides a zombie backward for two seconds and then lets GoOn queue what was planned for it.
 * Registration plans NextBehaviour, or behaviour 0 without one, and a caller can override that
 * afterwards.
 */
namespace Kelmora.Zombies;

/// <summary>Throws a zombie back after a hit. It is soon on its feet again.</summary>
public class ZB_Knockback : ZB_Interlude
{
    private const float Seconds = 2;

    protected override bool IsUninterruptable => true;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).PlayAnimation("Knockback");
        OverrideNextBehaviour(index, NextBehaviour?.BehaviourId ?? 0);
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
            if (zombie.GetTimeSinceBehaviour(time) > Seconds)
            {
                GoOn(index);
                continue;
            }
            // With a Forward of length one this is one unit per second, about two in all. If the
            // way is blocked, the zombie stays put while its time runs on.
            var back = zombie.Forward * -time.DeltaTime;
            mover.SetPosition(index, ref zombie, zombie.Position + new Vector3(back.X, 0, back.Y));
        }
        CommitMutables();
    }
}
