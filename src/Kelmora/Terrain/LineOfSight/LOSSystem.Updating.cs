using Kelmora.Mathematics;

namespace Kelmora.Terrain;

// Finds the chunks that a change affects, and schedules the jobs that update them.
public partial class LOSSystem
{
    private const int FarAway = 10_000_000;

    // Up to this many chunks are filled sooner than another worker wakes.
    private const int ChunksAtOnce = 32;

    /// <summary>Schedules the jobs for every side that is shown and has changed.</summary>
    public void UpdateContexts()
    {
        foreach (var context in Contexts)
        {
            if (!context.IsValid || context.DirtyCount == 0 || context.ReferenceCount == 0)
                continue;
            CompleteUpdate();
            _contextHandle = UpdateMap(context, default);
            context.DirtyCount = 0;
            context.AgentDataVersion++;
        }
    }

    /// <summary>Updates the whole map.</summary>
    public void Refresh()
    {
        MarkDirty();
        UpdateContexts();
    }

    public void MarkDirty()
    {
        _agentDirty = new(0, 0, Size.Size.X * Granularity, Size.Size.Y * Granularity);
        MarkHeightDirty(new(0, 0, Size.Size.X, Size.Size.Y));
    }

    /// <summary>Notes that the heights of some cells have changed.</summary>
    /// <param name="rect">In cells.</param>
    public void MarkHeightDirty(RectInt rect)
    {
        if (!IsInitialised)
            return;
        _heightDirty = Union(_heightDirty, rect);
        foreach (var context in Contexts)
            context.DirtyCount++;
    }

    /// <summary>Schedules the jobs that bring one side's map up to date, and returns the last of them.</summary>
    public JobHandle UpdateMap(LOSContext context, JobHandle dependency)
    {
        var chunks = ChunksOf(_agentDirty, RectInt.FromMinMax(FarAway, FarAway, -FarAway, -FarAway));
        _heightDirty = ClampToMap(_heightDirty);
        if (_heightDirty is { Width: > 0, Height: > 0 })
        {
            var changed = PlacesOf(_heightDirty);
            chunks = ChunksOf(changed, chunks);
            // A change of height changes what is seen far behind it.
            foreach (var (_, agent) in context.Agents)
                if (AreaOf(agent) is var area && Overlap(area, changed))
                    chunks = ChunksOf(area, chunks);
            dependency = BeginUpdateTerrain?.Invoke(dependency) ?? dependency;
            dependency = new ApplyBlockers { Size = Size, TerrainCells = TerrainCells, Blockers = Blockers }.Schedule(dependency);
            dependency = new UpdateTerrainChunks { Size = Size, TerrainCells = TerrainCells, TerrainChunks = TerrainChunks }.Schedule(dependency);
        }
        if (chunks is { Width: >= 0, Height: >= 0 })
            dependency = UpdateChunks(context, new(chunks.X, chunks.Y, chunks.Width + 1, chunks.Height + 1), dependency);
        _agentDirty = _heightDirty = InvalidRectI;
        return dependency;
    }

    private JobHandle UpdateChunks(LOSContext context, RectInt chunks, JobHandle dependency)
    {
        context.GridAgentsSimple.Clear();
        context.GridAgentsComplex.Clear();
        context.OcclusionPoints.Clear();
        context.GridAgentsComplexOcclusionRange.Clear();
        context.NewGridState.AsSpan().Clear();
        var (grid, map, count) = (new FillGridData(this, context, chunks), new FillMapData(this, context, chunks), chunks.Width * chunks.Height);
        dependency = count <= ChunksAtOnce
            ? new FillAtOnce(grid, map, count).Schedule(dependency)
            : map.ScheduleBatchBetter(count, 1, grid.Schedule(dependency));
        return context.FinalizeUpdate?.Invoke(chunks, dependency) ?? dependency;
    }

    private RectInt ClampToMap(RectInt cells)
    {
        var (width, height) = Size.Size;
        int x = Math.Clamp(cells.X, 0, width), y = Math.Clamp(cells.Y, 0, height);
        return new(x, y, Math.Min(cells.XMax, width) - x, Math.Min(cells.YMax, height) - y);
    }

    private RectInt PlacesOf(RectInt cells)
    {
        var first = LOS.HexGridHelper.HGridToPosG(new(cells.XMin, cells.YMin), Size.ScaleG);
        var last = LOS.HexGridHelper.HGridToPosG(new(cells.XMax, cells.YMax), Size.ScaleG);
        return RectInt.FromMinMax(first.X, first.Y, last.X, last.Y);
    }

    /// <summary>Adds the chunks that an area touches to others. Both corners of the result are included.</summary>
    private RectInt ChunksOf(RectInt areaG, RectInt with)
    {
        if (areaG.Width < 0)
            return with;
        var first = LOS.HexGridHelper.PosGToGridG(new(areaG.XMin, areaG.YMin), Size.ScaleG);
        var last = LOS.HexGridHelper.PosGToGridG(new(areaG.XMax, areaG.YMax), Size.ScaleG);
        var (columns, rows) = Size.ChunkSize;
        return RectInt.FromMinMax(
            Math.Min(with.XMin, Math.Max(first.X, 0) / ChunkSize), Math.Min(with.YMin, Math.Max(first.Y, 0) / ChunkSize),
            Math.Max(with.XMax, LastChunk(last.X, columns)), Math.Max(with.YMax, LastChunk(last.Y, rows)));
    }

    /// <summary>The last chunk that an area reaches in a row or column; below 0 if it ends a whole chunk before the map.</summary>
    private static int LastChunk(int cell, int count) => Math.Min(cell / ChunkSize, count - 1);

    private static bool Overlap(RectInt a, RectInt b) => a.XMin <= b.XMax && b.XMin <= a.XMax && a.YMin <= b.YMax && b.YMin <= a.YMax;

    /// <summary>Runs both steps on one worker, because a single viewer who walks changes little.</summary>
    private readonly struct FillAtOnce(FillGridData grid, FillMapData map, int count) : IJob
    {
        public void Execute()
        {
            grid.Execute();
            map.Execute(0, count);
        }
    }
}
