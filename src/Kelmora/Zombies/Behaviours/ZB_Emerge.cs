namespace Kelmora.Zombies;

/// <summary>Comes out of the ground.</summary>
public class ZB_Emerge : ZombieBehaviourSystem
{
    private const float Seconds = 4;

    public ZombieBehaviourSystem? NextBehaviour;

    private NativeList<byte> _next = new(512);

    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable)
            return;
        ZombieSystem?.GetVisualsInstance(index).PlayAnimation("Emerge");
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
        foreach (var index in zombies)
            if (records[index].GetTimeSinceBehaviour(time) > Seconds)
                mutables.SetBehaviour(index, _next[index]);
        CommitMutables();
    }
}
