namespace Kelmora.Terrain;

/// <summary>Follows the changes of a terrain.</summary>
public interface ITerrainChangedListener
{
    void NotifyChange();
}
