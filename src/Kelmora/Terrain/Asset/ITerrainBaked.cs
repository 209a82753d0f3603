namespace Kelmora.Terrain;

/// <summary>A terrain that comes with the pictures of its ground.</summary>
public interface ITerrainBaked
{
    HTerrainBakedLayers? BakedLayers { get; }
}
