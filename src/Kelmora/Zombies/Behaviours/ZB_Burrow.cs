namespace Kelmora.Zombies;

/// <summary>Sends a zombie back into the ground. If no behaviour is to follow, the zombie is removed.</summary>
public class ZB_Burrow : ZB_Interlude
{
    private const float DefaultSeconds = 1;

    private readonly List<int> _destroyedZombies = [];

    /// <summary>Seconds that the animation takes; -1 until they are first needed.</summary>
    public float Duration { get; private set; } = -1;

    protected override bool IsUninterruptable => true;

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).CrossFadeAnimation("Burrow");
        OverrideNextBehaviour(index, NextBehaviour?.BehaviourId ?? Nothing);
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (zombies.Count == 0)
            return;
        if (Duration < 0)
            Duration = MeasureAnimation();
        var records = ZombieSystem!.Zombies.AsSpan();
        foreach (var index in zombies)
        {
            if (!(records[index].GetTimeSinceBehaviour(time) > Duration))
                continue;
            if (GetNextBehaviour(index) == Nothing)
                _destroyedZombies.Add(index);
            else
                GoOn(index);
        }
        CommitMutables();
        foreach (var index in _destroyedZombies)
            ZombieSystem.RemoveZombie(index);
        _destroyedZombies.Clear();
    }

    /// <summary>The length of the first kind's animation, which is the same for all kinds.</summary>
    private float MeasureAnimation() =>
        ZombieSystem!.Templates is [{ AnimationBundle: { } bundle }, ..] && bundle.GetAnimationId("Burrow") is >= 0 and var id
            ? bundle.Animations[id].Duration
            : DefaultSeconds;
}
