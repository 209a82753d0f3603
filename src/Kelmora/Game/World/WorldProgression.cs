namespace Kelmora;

/// <summary>A counter that leads the game from one state to the next.</summary>
[StandIn]
public class WorldProgression : Component
{
    public int Counter { get; private set; }

    public virtual void SetCounter(int counter, bool force) => Counter = Math.Max(0, counter);
}
