namespace Kelmora.Terrain;

/// <summary>A listener that is also told before a change begins, so that it stops reading the cells.</summary>
public interface ITerrainChangingListener : ITerrainChangedListener
{
    void NotifyChanging();
}
