namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>What one side sees, and its viewers.</summary>
    public sealed class LOSContext
    {
        public NativeArray<ContextCell> Map;
        public NativeHashMap<int, Agent.LOSData> Agents = new(1024);

        /// <summary>How many displays want this side's map kept up to date.</summary>
        public int ReferenceCount;

        /// <summary>By chunk, the viewers from whom nothing there can hide.</summary>
        public NativeMultiHashMap<int, int> GridAgentsSimple = new(256);

        /// <summary>By chunk, the viewers from whom something may hide there.</summary>
        public NativeMultiHashMap<int, int> GridAgentsComplex = new(256);

        /// <summary>How each chunk was filled last.</summary>
        public NativeArray<uint> GridState;

        public NativeList<OcclusionPoint> OcclusionPoints = new(1024);
        public NativeHashMap<int, ArrayRange> GridAgentsComplexOcclusionRange = new(512);

        /// <summary>How many changes there were since the last update.</summary>
        public int DirtyCount;

        /// <summary>Grows with every update.</summary>
        public int AgentDataVersion;

        /// <summary>Grows whenever cells change. The jobs count it up.</summary>
        public NativeArray<int> MapDataVersion = new(1);

        /// <summary>
        /// May add work after an update. It gets the chunks and the work to wait for, and returns what has to be waited for after it.
        /// </summary>
        public Func<RectInt, JobHandle, JobHandle>? FinalizeUpdate;

        /// <summary>How the chunks are to be filled in the update that runs.</summary>
        internal NativeArray<uint> NewGridState;

        internal readonly Horizon Horizon = new();

        public LOSContext(Sizing sizing)
        {
            Map = new(sizing.Size.X * sizing.Size.Y);
            GridState = new(sizing.ChunkSize.X * sizing.ChunkSize.Y);
            NewGridState = new(GridState.Length);
        }

        public bool IsValid => Map.IsCreated;

        public void Dispose()
        {
            Map.Dispose();
            Agents.Dispose();
            GridAgentsSimple.Dispose();
            GridAgentsComplex.Dispose();
            GridState.Dispose();
            NewGridState.Dispose();
            OcclusionPoints.Dispose();
            GridAgentsComplexOcclusionRange.Dispose();
            MapDataVersion.Dispose();
        }
    }
}
