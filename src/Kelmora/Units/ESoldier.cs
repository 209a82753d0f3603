using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>A soldier of the squad; the first one is the hero.</summary>
[StandIn]
public class ESoldier : MonoEntity
{
    /// <summary>The base it stands in.</summary>
    public virtual BaseSegment? StandingInSegment => World?.GetBaseSegment(Position);
}
