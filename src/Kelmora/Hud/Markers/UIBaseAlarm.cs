using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>Tells of a base whose fences are damaged.</summary>
[StandIn]
public class UIBaseAlarm : Component
{
    public BaseSegment? Segment { get; protected set; }

    public virtual void Initialise(BaseSegment? segment) => Segment = segment;
    public virtual bool ComputeShouldDisplayFor(BaseSegment segment) => false;
}
