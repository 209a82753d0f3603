using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>Grass, pebbles and shrubs.</summary>
[StandIn]
public class TerrainDecorations : Component
{
    public bool EnableFoliageShadows = true;

    public virtual void SetLOSTexture(Texture? texture) { }

    /// <summary>How much of them is drawn: 0 is nothing.</summary>
    public virtual void SetLodScalar(float value) { }
}
