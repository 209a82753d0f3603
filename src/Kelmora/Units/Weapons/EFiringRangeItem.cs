using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>A dummy that pops up at the firing range.</summary>
public sealed class EFiringRangeItem : Component
{
    /// <summary>The part of the dummy that moves.</summary>
    public Transform Visuals = null!;

    public float Height = 1;

    [NotAuthored] public TimedEvent<States> State;

    public enum States
    {
        Idle = 0,
        Sunken = 1,
        Risen = 2,
    }
}
