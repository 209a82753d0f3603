/*
 * Builds the height and control pictures and the sorted chunks of a terrain with a chain of jobs.
 * Initialise binds the terrain, schedules the jobs and waits just for what the batches need,
 * leaving the pictures to run on in _processing. CompleteProcessing later waits for them and
 * uploads them, while CancelProcessing waits and uploads nothing. Either one must end the running
 * work before its arrays are used for another terrain.
 */
using System.Diagnostics;
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Turns the cells into pictures and tiles, on the worker threads.</summary>
public partial class HTerrainVisuals
{
    /// <summary>
    /// Waiting and uploading for longer than this logs a warning; the work is not cut short.
    /// </summary>
    private const double LongestSeconds = 1;

    /// <summary>In how many directions each cell looks for ground that shades it.</summary>
    private const int OcclusionQuality = 6;

    private static readonly ProfilerMarker Marker = new("Updating terrain data");

    /// <summary>
    /// The default value means that nothing is pending.
    /// </summary>
    private TerrainProcessing _processing;

    /// <summary>Shows a terrain as it is now. One that is not loaded is asked to load, and shown once it has changed.</summary>
    public void Initialise(HTerrainSystem terrain)
    {
        using var sample = Marker.Sample();
        // Running jobs still use the pixel and chunk arrays, so they must end before these are
        // allocated or filled again.
        CancelProcessing();
        // Size still belongs to the terrain shown before; Bind overwrites it.
        if (terrain.Size != Size)
            ReleaseMaps();

        Bind(terrain);
        if (Size.X <= 0 || Size.Y <= 0)
            return;

        if (!terrain.IsLoaded)
        {
            terrain.RequireLoaded();
            return;
        }

        var typeIds = new NativeHashSet<byte>(MaxLayerCount);
        var findTypes = new HTerrainMaps.GetAllTypeIdsJob { Heightmap = terrain.HeightMap, Size = Size, TypeIds = typeIds }.Schedule();

        // The first job serves to count the tiles. It is created again below, so that it gets the
        // array as allocated here.
        _chunkMatrices.RequireAllocate(CreateInstanceJob().GetTotalCount());
        CreateInstanceJob().Schedule().Complete();

        // Comes before ScheduleHeights, whose jobs take HeightMin and HeightRange as they are when
        // scheduled.
        var hasChanged = UpdateHeightRange(terrain.ComputeHeightMetadata());
        var (heightJob, sortJob) = ScheduleHeights(terrain);

        // The operator |= evaluates its right side even when the left is already true, so both
        // textures are allocated whatever has changed.
        hasChanged |= HTerrainMaps.AllocateDataTexture(ref _heightMap, Size, TextureFormat.Rgba8, TextureFilter.Linear);
        hasChanged |= HTerrainMaps.AllocateDataTexture(ref _controlMap, Size, TextureFormat.Rgb565, TextureFilter.Point);

        // The set of kinds must be full before the mapping is made from it.
        findTypes.Complete();
        var layerMapping = new NativeHashMap<ushort, HTerrainMaps.LayerData>(MaxLayerCount);
        GenerateLayerDataMap(typeIds, layerMapping);
        typeIds.Dispose();

        var controlJob = new HTerrainMaps.FillControlMapJob
        {
            cpixels = _cpixels, Heightmap = terrain.HeightMap, TypeIdToLayerId = layerMapping,
        }.ScheduleBatchBetter(Size.Y, 2);

        // Follows the textures and the layers, because publishing reads both.
        UpdateProperties(hasChanged);
        _processing = new TerrainProcessing(heightJob, controlJob, layerMapping);
        // Batches need the sorted chunks but not the finished pictures, so normals and shading may
        // still be running here.
        sortJob.Complete();
        GenerateBatches();
    }

    /// <summary>Waits for the pictures and sends them to the graphics card.</summary>
    public void CompleteProcessing()
    {
        if (!_processing.IsValid)
            return;

        var watch = Stopwatch.StartNew();
        WarnOfMutation();
        // The field is cleared before the wait, so a further call finds nothing to do and the
        // mapping is disposed of once.
        var processing = _processing;
        _processing = default;
        processing.HeightJob.Complete();
        HTerrainMaps.SetData(_heightMap!, _hpixels, Size);
        processing.ControlJob.Complete();
        // The control job reads the mapping, which therefore has to last until that job is
        // complete.
        processing.LayerMapping.Dispose();
        HTerrainMaps.SetData(_controlMap!, _cpixels, Size);

        if (watch.Elapsed.TotalSeconds > LongestSeconds)
            Log.Warning($"[LOAD] Terrain pass 2 took {watch.Elapsed.TotalSeconds}", this);

        WarnOfMutation();
    }

    /// <summary>Waits for the running work and drops its results.</summary>
    public void CancelProcessing()
    {
        if (!_processing.IsValid)
            return;

        var processing = _processing;
        _processing = default;
        // Scheduled jobs are waited for rather than stopped, as they still read the mapping that
        // is disposed of next.
        JobHandle.Combine(processing.HeightJob, processing.ControlJob).Complete();
        processing.LayerMapping.Dispose();
    }

    private void Bind(HTerrainSystem terrain)
    {
        // Without this, the old terrain could still cancel work for the new one, and binding the
        // same terrain twice would subscribe twice.
        if (Terrain is not null)
            Terrain.OnDisposed -= CancelProcessing;

        Terrain = terrain;
        terrain.OnDisposed += CancelProcessing;
        BakedLayers = (terrain as ITerrainBaked)?.BakedLayers;
        Size = terrain.Size;
        Scale = terrain.Scale.ToFloat();
        // WarnOfMutation compares this with the terrain's current version to notice edits made
        // while the jobs run.
        DataVersion = terrain.Version;
    }

    /// <returns>Whether the range of heights in the height map has changed.</returns>
    private bool UpdateHeightRange(HTerrainSystem.HeightMetaData heights)
    {
        const float heightScale = HTerrainSystem.HeightData.HeightScale;
        var range = (heights.MaxValue - heights.MinValue) / heightScale;
        // Level ground would give a range of 0, and the division below would fail to give a usable
        // step.
        range = range >= 1 ? range : 1;

        // The lowest height is moved to a step of the height map.
        var steps = 255 / range;
        // With a range of 51 there are 5 steps to a unit, so a lowest height of 3.27 becomes 16
        // steps, or 3.2.
        var min = MathF.Round(heights.MinValue / heightScale * steps) / steps;
        var hasChanged = min != HeightMin || range != HeightRange;
        HeightMin = min;
        HeightRange = range;
        return hasChanged;
    }

    /// <summary>
    /// Returns two ends of the chain: the last job that writes the height pixels, and the sorting,
    /// which can be awaited sooner.
    /// </summary>
    private (JobHandle Heights, JobHandle Sort) ScheduleHeights(HTerrainSystem terrain)
    {
        _hpixels.RequireAllocate(Size.X * Size.Y);
        _cpixels.RequireAllocate(Size.X * Size.Y);
        _chunks.RequireAllocate(_chunkMatrices.Length);

        var fillHeights = new HTerrainMaps.FillHeightMapJob { Hpixels = _hpixels, HeightCells = terrain.HeightMap.HeightCells };
        fillHeights.SetFromMinRange(HeightMin, HeightRange);
        // Chunks and normals both wait for this job, as they work on the pixels that it fills.
        var heights = fillHeights.ScheduleBatchBetter(_hpixels.Length, 1);

        var chunks = new HTerrainMaps.UpdateChunkDataJob
        {
            Chunks = _chunks,
            Hpixels = _hpixels,
            Instances = _chunkMatrices,
            Size = Size,
            Scale = Scale,
            HeightMin = HeightMin,
            HeightRange = HeightRange,
            TriSize = TriSize,
        }.ScheduleBatchBetter(_chunks.Length, 1, heights);
        var sort = new SortChunksJob { Chunks = _chunks }.Schedule(chunks);

        var normals = new HTerrainMaps.FillNormalsJob { Hpixels = _hpixels, Heightmap = terrain.HeightMap }
            .ScheduleBatchBetter(Size.Y, 1, heights);

        var occlusion = new HTerrainMaps.UpdateAOJob
        {
            HeightMap = terrain.HeightMap, AOValue = new NativeArray<byte>(_hpixels.Length), Intensity = 1, Quality = OcclusionQuality,
        };
        // The sweeps take the terrain's own height map and not the pixels, so they need not wait
        // for the heights. Each direction follows the one before, since all of them share AOValue.
        var sweeps = occlusion.ScheduleClear(default);
        for (var i = 0; i < OcclusionQuality; i++)
            sweeps = occlusion.ScheduleIteration(i, sweeps);

        // Waits for the normals too, because both jobs work on the same pixels.
        var light = new HTerrainMaps.FillAOJob { AOValues = occlusion.AOValue, Hpixels = _hpixels }
            .ScheduleBatchBetter(_hpixels.Length, 1, JobHandle.Combine(normals, sweeps));
        return (light, sort);
    }

    private HTerrainMaps.GenerateInstances CreateInstanceJob() => new()
    {
        Matrix = Transform.LocalToWorld, Scale = Scale, TriSize = TriSize, Size = Size, Instances = _chunkMatrices,
    };

    private void WarnOfMutation()
    {
        if (Terrain.IsAlive() && DataVersion != Terrain.Version)
            Log.Error("[TERRAIN] Terrain mutated while updating visuals!", this);
    }

    private struct SortChunksJob : IJob
    {
        public NativeArray<ChunkData> Chunks;

        /// <summary>
        /// Sorts in place, so that a batch can be a single range of chunks.
        /// </summary>
        public readonly void Execute() => Chunks.AsSpan().Sort(new HTerrainMaps.ChunkCompare());
    }

    /// <summary>The work that still runs for the last terrain that was shown.</summary>
    private readonly record struct TerrainProcessing(
        JobHandle HeightJob, JobHandle ControlJob, NativeHashMap<ushort, HTerrainMaps.LayerData> LayerMapping)
    {
        public bool IsValid => LayerMapping.IsCreated;
    }
}
