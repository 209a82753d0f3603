using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>
/// Draws a terrain: land and water as tiles of one mesh that the shaders lift to the heights of the cells. Follows every
/// change of the terrain by itself.
/// </summary>
[FrameOrder(FrameOrders.Land)]
public sealed partial class HTerrainVisuals : Component, ITerrainChangingListener, IInstanceCulling
{
    /// <summary>Cells along one side of a tile.</summary>
    public const int TriSize = 8;

    /// <summary>The most layers that the shaders take.</summary>
    public const int MaxLayerCount = 32;

    public const float TriAspect = HTerrainSystem.TriAspect;
    public const float TriH = HTerrainSystem.TriH;

    private NativeArray<Color32> _hpixels;
    private NativeArray<ushort> _cpixels;
    private NativeArray<ChunkData> _chunks;
    private NativeArray<Matrix> _chunkMatrices;
    private Texture? _heightMap;
    private Texture? _controlMap;

    /// <summary>The material of the land.</summary>
    public Material? terrainMaterial;

    /// <summary>The material of the water.</summary>
    public Material? terrainOceanMaterial;

    /// <summary>The terrain whose changes are followed.</summary>
    public HTerrainSystem? terrainData;

    /// <summary>True to give the values of this terrain to all shaders.</summary>
    public bool UseGlobalProperties = true;

    public Texture? HeightMap => _heightMap;
    public Texture? ControlMap => _controlMap;

    /// <summary>The terrain that is shown.</summary>
    public HTerrainSystem? Terrain { get; private set; }

    public HTerrainBakedLayers? BakedLayers { get; private set; }

    /// <summary>The version of the terrain that is shown.</summary>
    public int DataVersion { get; private set; }

    public Mesh? TerrainTileMesh { get; private set; }

    /// <summary>Width and height in cells.</summary>
    public Int2 Size { get; private set; }

    /// <summary>The distance between neighbouring cells, in metres.</summary>
    public float Scale { get; private set; }

    /// <summary>The box around the whole terrain.</summary>
    public Bounds Bounds { get; private set; }

    /// <summary>The lowest height that the height map can hold.</summary>
    public float HeightMin { get; private set; } = -5;

    public float HeightRange { get; private set; } = 20;
    public float HeightMax => HeightMin + HeightRange;

    public NativeArray<ChunkData> GetChunkData() => _chunks;

    public ChunkData GetChunkData(int chunkId) => _chunks[chunkId];

    public void OverwriteTerrainMaterial(Material? material)
    {
        terrainMaterial = material;
        GenerateBatches();
    }

    public void SetMaxLodAuto() => SetMaxLod(-1);
    public void SetMaxLod400() => SetMaxLod(400);
    public void SetMaxLod200() => SetMaxLod(200);

    void ITerrainChangingListener.NotifyChanging() => CancelProcessing();

    void ITerrainChangedListener.NotifyChange()
    {
        if (Terrain.IsAlive())
            Initialise(Terrain);
    }

    protected override void OnEnable()
    {
        if (terrainData.IsAlive())
            terrainData.RegisterChangeListener(this, true);

        if (Terrain.IsAlive() && _chunkMatrices.IsCreated)
        {
            CreateInstanceJob().Execute();
            GenerateBatches();
        }
    }

    protected override void OnDisable()
    {
        CancelProcessing();
        if (terrainData.IsAlive())
            terrainData.RegisterChangeListener(this, false);

        _chunkMatrices.Dispose();
        DestroyBatches();
        ReleaseMaps();
    }

    protected override void OnDestroy()
    {
        if (Terrain.IsAlive())
            Terrain.OnDisposed -= CancelProcessing;
        _levelNormal?.Destroy();
    }

    protected override void OnAfterFrame()
    {
        CompleteProcessing();
        RequireTexturesLoaded();
    }

    private void ReleaseMaps()
    {
        HTerrainMaps.Release(ref _heightMap);
        HTerrainMaps.Release(ref _controlMap);
        _chunks.Dispose();
        _hpixels.Dispose();
        _cpixels.Dispose();
    }

    private void SetMaxLod(int level)
    {
        if (terrainMaterial.IsAlive())
            terrainMaterial.Shader.MaxLevel = level;

        if (terrainOceanMaterial.IsAlive())
            terrainOceanMaterial.Shader.MaxLevel = level;
    }
}
