namespace Kelmora.Zombies;

/// <summary>Thrown back by a hit, and soon on its feet again.</summary>
public class ZB_Knockback : ZombieBehaviourSystem
{
    private const float Seconds = 2;

    public ZombieBehaviourSystem? NextBehaviour;

    private NativeList<byte> _next = new(512);

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (ZombieSystem is null)
            return;
        ZombieSystem.SetFlag(index, ref zombie, ZombieFlags.Uninterruptable, enable);
        if (!enable)
            return;
        ZombieSystem.GetVisualsInstance(index).PlayAnimation("Knockback");
        OverrideNextBehaviour(index, NextBehaviour?.BehaviourId ?? 0);
    }

    /// <summary>What one zombie does afterwards.</summary>
    public void OverrideNextBehaviour(int index, int behaviourId)
    {
        while (_next.Length <= index)
            _next.Add(0);
        _next[index] = (byte)behaviourId;
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _next.Dispose();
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
                mutables.SetBehaviour(index, _next[index]);
                continue;
            }
            var back = zombie.Forward * -time.DeltaTime;
            mover.SetPosition(index, ref zombie, zombie.Position + new Vector3(back.X, 0, back.Y));
        }
        CommitMutables();
    }
}
