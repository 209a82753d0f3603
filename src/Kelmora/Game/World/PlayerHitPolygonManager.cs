using Kelmora.Units;

namespace Kelmora;

/// <summary>Tells areas when the squad enters and leaves them.</summary>
[StandIn]
public class PlayerHitPolygonManager : Component
{
    public virtual void Initialise(Squad squad) { }
}
