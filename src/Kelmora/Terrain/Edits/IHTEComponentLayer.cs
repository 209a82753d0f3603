namespace Kelmora.Terrain;

/// <summary>An edit that paints the ground.</summary>
public interface IHTEComponentLayer
{
    HTerrainLayer? GetLayer();
}
