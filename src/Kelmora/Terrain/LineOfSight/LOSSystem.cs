namespace Kelmora.Terrain;

/// <summary>
/// Keeps what each side sees of the land, and what it ever saw. Viewers open the fog around them; hills and walls that
/// are higher than their eyes hide what lies behind. Only the surroundings of what changed are looked at again, by jobs
/// that run from the end of the world's step to the end of the same frame.
/// </summary>
public partial class LOSSystem : Component
{
    /// <summary>How many cells a chunk has on each side.</summary>
    public const int ChunkSize = 8;

    /// <summary>How many steps make a metre along the ground.</summary>
    public const int Granularity = 20;

    /// <summary>How many steps make a metre upwards.</summary>
    public const int HeightScale = 8;

    /// <summary>How far sight fades on either side of a viewer's range, in steps.</summary>
    public const int RangeSpread = 40;

    /// <summary>An empty rectangle: joined with any other one it gives that one.</summary>
    public static readonly RectInt InvalidRectI = new(100000, 100000, -200000, -200000);

    [NotAuthored] public Sizing Size;

    /// <summary>The place in the world where the map begins, in steps.</summary>
    [NotAuthored] public Int2 WorldOffsetG;

    /// <summary>How far everything that hides land is shifted against the map, in steps.</summary>
    [NotAuthored] public Int2 ObstructionOffsetG;

    [NotAuthored] public NativeArray<TerrainCell> TerrainCells;
    [NotAuthored] public NativeArray<TerrainChunk> TerrainChunks;
    [NotAuthored] public NativeHashSet<HeightBlocker> Blockers;
    [NotAuthored] public LOSContext[] Contexts = [];

    /// <summary>Schedules the copy of the changed ground into <see cref="TerrainCells"/>, after the given job.</summary>
    public Func<JobHandle, JobHandle>? BeginUpdateTerrain;

    private JobHandle _contextHandle;
    private RectInt _heightDirty = InvalidRectI;
    private RectInt _agentDirty = InvalidRectI;
    private int _gId;

    /// <summary>The cells whose heights changed.</summary>
    public RectInt HeightDirty => _heightDirty;

    /// <summary>The area in which viewers have changed, from the map's origin.</summary>
    public RectInt AgentDirty => _agentDirty;

    public bool IsInitialised => Size.ScaleG != 0;

    public static Int2 WorldToLos(Vector2 ground) => new(Steps(ground.X, Granularity), Steps(ground.Y, Granularity));
    public static ushort WorldToLosRange(float length) => (ushort)Steps(length, Granularity);
    public static short WorldToLosAltitude(float height) => (short)Steps(height, HeightScale);

    /// <param name="contextCount">The number of sides.</param>
    /// <param name="size">In cells.</param>
    /// <param name="scaleG">The distance between the middles of two neighbours, in steps.</param>
    public void Initialise(int contextCount, Int2 size, int scaleG)
    {
        BaseInitialise();
        Size = new(size, scaleG);
        Contexts = new LOSContext[contextCount];
        for (var i = 0; i < contextCount; i++)
            Contexts[i] = new(Size);
        TerrainCells = new(size.X * size.Y);
        TerrainChunks = new(Size.ChunkSize.X * Size.ChunkSize.Y);
        _heightDirty = new(0, 0, size.X, size.Y);
    }

    /// <summary>Prepares for walls, which may be registered before the land is there.</summary>
    public void BaseInitialise()
    {
        if (!Blockers.IsCreated)
            Blockers = new(64);
    }

    /// <summary>Waits for the jobs that were scheduled last. It has to be called before anything is read or changed.</summary>
    public void CompleteUpdate()
    {
        var handle = _contextHandle;
        _contextHandle = default;
        handle.Complete();
    }

    /// <summary>The work for which a job has to wait that reads the maps.</summary>
    public JobHandle GetContextDataDependency() => _contextHandle;

    public void Dispose()
    {
        CompleteUpdate();
        Blockers.Dispose();
        TerrainCells.Dispose();
        TerrainChunks.Dispose();
        foreach (var context in Contexts)
            context.Dispose();
        Contexts = [];
        Size = default;
    }

    private static int Steps(float length, int each) => (int)MathF.Round(length * each, MidpointRounding.AwayFromZero);

    private static RectInt Union(RectInt a, RectInt b) =>
        RectInt.FromMinMax(Math.Min(a.XMin, b.XMin), Math.Min(a.YMin, b.YMin), Math.Max(a.XMax, b.XMax), Math.Max(a.YMax, b.YMax));
}
