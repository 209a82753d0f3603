using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>The bar at the foot of the screen: to a base, out into the land, to the map.</summary>
[StandIn]
public class UIModeSelect : Component
{
    public Component? BtnBase;

    public void DeltaItem(int delta) { }
    public BaseSegment? GetDeltaItem(int delta) => null;
}
