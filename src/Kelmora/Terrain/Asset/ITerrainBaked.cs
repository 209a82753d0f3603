namespace Kelmora.Terrain;

/// <summary>A terrain that brings the pictures of its ground with it.</summary>
public interface ITerrainBaked
{
    HTerrainBakedLayers? BakedLayers { get; }
}
