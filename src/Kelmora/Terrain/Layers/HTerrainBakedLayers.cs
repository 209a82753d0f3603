using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>
/// The surfaces of a terrain in the order of its kinds of ground, with their pictures behind one another in two arrays.
/// </summary>
public sealed class HTerrainBakedLayers : Asset
{
    public TextureArray? AlbedoHeightArray;
    public TextureArray? NormalsArray;
    public HTerrainLayer?[] TerrainLayers = [];
}
