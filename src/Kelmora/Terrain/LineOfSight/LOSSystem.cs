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

    private const int UnitsPerWorld = 20;
    private const int AltitudesPerWorld = 8;

    private JobHandle _update;

    /// <summary>Whoever opens the map around it.</summary>
    public record struct Agent(Agent.LOSData Data, int Team)
    {
        /// <summary>Where it stands and how far it sees, in the units of this system.</summary>
        public record struct LOSData(Int2 PositionG, ushort RangeG, short AltitudeG, byte HeightG);
    }

    public Int2 Size { get; private set; }

    public static Int2 WorldToLos(Vector2 ground) => new(Units(ground.X, UnitsPerWorld), Units(ground.Y, UnitsPerWorld));
    public static ushort WorldToLosRange(float length) => (ushort)Units(length, UnitsPerWorld);
    public static short WorldToLosAltitude(float height) => (short)Units(height, AltitudesPerWorld);

    /// <summary>Adds what the viewer sees, under an id of its own, or takes it away.</summary>
    public virtual void RegisterAgent(int id, Agent agent, bool enable) { }

    /// <summary>Whether the player's side has ever seen a place.</summary>
    public virtual bool IsDiscovered(Vector2 ground) => true;

    /// <summary>A viewer moved.</summary>
    public virtual void UpdateAgentPosition(int id, int team, Vector3 position) { }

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

    private static int Units(float length, int each) => (int)MathF.Round(length * each, MidpointRounding.AwayFromZero);
}
