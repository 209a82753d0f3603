/*
 * Draws the terrain's tiles in instanced batches and picks out those that a view shows.
 * GenerateBatches needs sorted chunks; it has GeneratePass append the batches for land and then
 * those for water, both to _terrainBatches and to _batchGroup. The two keep the same order, so
 * Cull can use one index for both. IntersectChunks makes a similar test over a whole array of
 * chunks, without the extra room for cliffs.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>The tiles as they are drawn, and which of them a view shows.</summary>
public partial class HTerrainVisuals
{
    private const int BatchCapacity = 64;

    /// <summary>
    /// The ranges point into the sorted _chunks, so they must be made again whenever the chunks are
    /// filled or sorted anew.
    /// </summary>
    private NativeList<TerrainBatch> _terrainBatches;
    private InstanceBatches? _batchGroup;
    private PropertySet? _propertyBlock;
    private int _batchHash;

    /// <summary>The distance from the middle of a tile to its corners.</summary>
    private float TileReach => TriSize / 2 / TriAspect * Scale;

    /// <summary>Appends the index, in the order of drawing, of every chunk that lies in a view or near its sides.</summary>
    public static void IntersectChunks(NativeArray<Plane> planes, NativeArray<ChunkData> chunks, List<int> chunkIds) =>
        IntersectChunks(planes.AsSpan(), chunks, TriSize / TriAspect, chunkIds);

    /// <inheritdoc cref="IntersectChunks(NativeArray{Plane}, NativeArray{ChunkData}, List{int})"/>
    public void IntersectChunks(ReadOnlySpan<Plane> planes, List<int> chunkIds) => IntersectChunks(planes, _chunks, TileReach, chunkIds);

    void IInstanceCulling.Cull(ReadOnlySpan<Plane> planes, VisibleInstances visible)
    {
        var frustum = new Frustum4(planes);
        for (var i = 0; i < _terrainBatches.Length; i++)
            visible.SetCount(i, Cull(frustum, _terrainBatches[i].ChunkRange, visible[i]));
    }

    private static void IntersectChunks(ReadOnlySpan<Plane> planes, NativeArray<ChunkData> chunks, float reach, List<int> chunkIds)
    {
        var frustum = new Frustum4(planes);
        for (var i = 0; i < chunks.Length; i++)
        {
            // The middle may lie outside by less than the reach, since a corner may still be in
            // view. With a reach of 10, a visibility of -9 is kept and one of -10 is not.
            if (frustum.GetVisibility(chunks[i].Centre) > -reach)
                chunkIds.Add(i);
        }
    }

    /// <summary>
    /// Writes places counted from the start of the range, which is how GeneratePass numbers the
    /// matrices of a batch. In a range that starts at 40, chunk 42 is written as 2.
    /// </summary>
    private int Cull(in Frustum4 frustum, IndexRange range, Span<int> visible)
    {
        var count = 0;
        var chunks = _chunks.AsSpan(range.start, range.length);
        for (var i = 0; i < chunks.Length; i++)
        {
            // Cliffs may move the corners by up to a cell, and stand up to the highest ground.
            var room = new Vector3(Scale, (chunks[i].H1.Y - chunks[i].H1.X) / 2, Scale);
            if (frustum.GetVisibility(chunks[i].Centre, room) > -TileReach)
                visible[count++] = i;
        }

        return count;
    }

    private void GenerateBatches()
    {
        // A component that is switched off generates the batches when it is switched on.
        if (!IsLive)
            return;

        _batchHash = _chunkMatrices.Length;
        if (_batchHash == 0)
            Log.Error("Generating 0 batches! This may be a bug.", this);

        if (!TerrainTileMesh.IsAlive())
            TerrainTileMesh = HTerrainMaps.GenerateTileMesh(TriSize);

        _batchGroup ??= new InstanceBatches(this);
        _batchGroup.Clear();
        // The second vector holds half sizes: 100 cells at a scale of 2 reach 100 to either side
        // of the middle along X. The passes below read these bounds, so they are set first.
        Bounds = new Bounds(
            new Vector3(Scale * Size.X / 2, (HeightMin + HeightMax) / 2, Scale * Size.Y / 2) + Transform.Position,
            new Vector3(Scale * Size.X, HeightRange, Scale * Size.Y) / 2);

        if (!_terrainBatches.IsCreated)
            _terrainBatches = new NativeList<TerrainBatch>(BatchCapacity);

        // Emptied together with _batchGroup, or the indexes in Cull would no longer match.
        _terrainBatches.Clear();
        GeneratePass(terrainMaterial, ChunkFlags.Land, Shadows.CastAndReceive);
        GeneratePass(terrainOceanMaterial, ChunkFlags.Water, Shadows.Receive);
    }

    private void GeneratePass(Material? material, ChunkFlags flag, Shadows shadows)
    {
        if (!material.IsAlive())
            return;

        // Batches of an earlier pass stay in the list, so the slice begins behind them: after 3
        // batches of land, the water starts at 3.
        var first = _terrainBatches.Length;
        new HTerrainMaps.GenerateInstanceBatches
        {
            FlagMask = flag, FlagEqual = flag, Batches = _terrainBatches, Chunks = _chunks,
        }.Execute();

        var batches = _terrainBatches.Slice(first, _terrainBatches.Length - first);
        var bounds = new NativeArray<Bounds>(batches.Length);
        new HTerrainMaps.GenerateInstanceBounds
        {
            TriSize = TriSize, Bounds = Bounds, BatchBounds = bounds, Batches = batches, Chunks = _chunks, ChunkMatrices = _chunkMatrices,
        }.Execute(0, batches.Length);

        for (var i = 0; i < batches.Length; i++)
        {
            var range = batches[i].ChunkRange;
            var matrices = new Matrix[range.length];
            // Sorting moves the chunks but not their matrices, so Index leads from one to the
            // other.
            for (var j = 0; j < matrices.Length; j++)
                matrices[j] = _chunkMatrices[_chunks[range.start + j].Index];

            _batchGroup!.Add(TerrainTileMesh!, 0, material, bounds[i], matrices, _propertyBlock, shadows: shadows);
        }
    }

    private void DestroyBatches()
    {
        _batchGroup?.Dispose();
        _batchGroup = null;
        _terrainBatches.Dispose();
        _batchHash = 0;
    }
}
