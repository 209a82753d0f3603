namespace Kelmora.Terrain;

/// <summary>A listener that is told when a terrain has changed.</summary>
public interface ITerrainChangedListener
{
    void NotifyChange();
}
