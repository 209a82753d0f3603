namespace Kelmora.Terrain;

/// <summary>Shows shaders how far each place is from an obstacle.</summary>
[StandIn]
public class NavigationManager : Component
{
    public virtual void Initialise(HTerrainSystem terrain) { }
}
