using Kelmora.Rendering;

namespace Kelmora.Terrain;

/// <summary>Says what the pictures of each layer are made from, for the tools that bake them.</summary>
public sealed class HTerrainTextureMap : Asset
{
    public LayerData[] Layers = [];
    public HTerrainBakedLayers? BakedLayers;

    public struct LayerData
    {
        public HTerrainLayer? Layer;
        public TextureBundleGenerator? Texture;
    }
}
