using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>Grass, pebbles and shrubs.</summary>
[StandIn]
public class TerrainDecorations : Component
{
    public bool EnableFoliageShadows = true;

    public virtual void SetLOSTexture(Texture? texture) { }
}
