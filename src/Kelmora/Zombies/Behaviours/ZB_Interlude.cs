namespace Kelmora.Zombies;

/// <summary>Lasts a moment. Each zombie then goes on with what was meant for it.</summary>
public abstract class ZB_Interlude : ZombieBehaviourSystem
{
    protected const int Nothing = -1;

    /// <summary>For all that nobody has other plans for.</summary>
    public ZombieBehaviourSystem? NextBehaviour;

    private NativeList<int> _next = new(512);

    /// <summary>What one zombie does afterwards.</summary>
    public void OverrideNextBehaviour(int index, int behaviourId)
    {
        while (_next.Length <= index)
            _next.Add(Nothing);
        _next[index] = behaviourId;
    }

    protected int GetNextBehaviour(int index) => _next[index];

    protected override void OnDispose()
    {
        base.OnDispose();
        _next.Dispose();
    }
}
