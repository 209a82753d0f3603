namespace Kelmora.Terrain;

/// <summary>Also learns of a change before it begins, to stop reading the cells.</summary>
public interface ITerrainChangingListener : ITerrainChangedListener
{
    void NotifyChanging();
}
