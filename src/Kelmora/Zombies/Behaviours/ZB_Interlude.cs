namespace Kelmora.Zombies;

/// <summary>A behaviour that lasts a moment. Each zombie then goes on with what was planned for it.</summary>
public abstract class ZB_Interlude : ZombieBehaviourSystem
{
    protected const int Nothing = -1;

    /// <summary>What a zombie does afterwards unless something else was planned for it.</summary>
    public ZombieBehaviourSystem? NextBehaviour;

    private NativeList<Plan> _next = new(512);

    private readonly record struct Plan(int BehaviourId, int TargetIndex);

    /// <summary>Plans what one zombie does afterwards, and which target it attacks.</summary>
    public void OverrideNextBehaviour(int index, int behaviourId, int targetIndex = ZTargetSystem.NoTarget)
    {
        while (_next.Length <= index)
            _next.Add(default);
        _next[index] = new(behaviourId, targetIndex);
    }

    protected int GetNextBehaviour(int index) => _next[index].BehaviourId;

    protected void GoOn(int index)
    {
        var (behaviour, target) = _next[index];
        mutables.SetBehaviour(index, behaviour);
        if (target != ZTargetSystem.NoTarget)
            mutables.SetTarget(index, target);
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _next.Dispose();
    }
}
