using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>What each side sees. Nothing is hidden yet; the ground's heights are kept ready for it.</summary>
[StandIn]
public class LOSSystem : Component
{
    /// <summary>The ground in eighths of a world unit, one for each cell.</summary>
    public NativeArray<short> TerrainCells;

    /// <summary>Where the heights changed.</summary>
    public RectInt DirtyHeights;

    /// <summary>Schedules the copy of changed heights after a dependency.</summary>
    public Func<JobHandle, JobHandle>? BeginUpdateTerrain;

    private JobHandle _update;

    public Int2 Size { get; private set; }

    public virtual void Initialise(int contextCount, Int2 size, int scale)
    {
        Size = size;
        TerrainCells = new NativeArray<short>(size.X * size.Y);
        DirtyHeights = new RectInt(0, 0, size.X, size.Y);
    }

    /// <summary>Schedules this frame's jobs.</summary>
    public virtual void UpdateContexts()
    {
        if (BeginUpdateTerrain is null || DirtyHeights.Width <= 0)
            return;
        _update = BeginUpdateTerrain(default);
        DirtyHeights = default;
    }

    /// <summary>Waits for the jobs scheduled last.</summary>
    public virtual void CompleteUpdate() => _update.Complete();

    public virtual void Dispose()
    {
        CompleteUpdate();
        TerrainCells.Dispose();
    }
}
