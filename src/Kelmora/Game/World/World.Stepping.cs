using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora;

// Steps the systems of the world. When one throws, the error is logged and the others are still stepped.
public sealed partial class World
{
    private const long CoarseTicks = 2 * TimeSpan.TicksPerSecond;

    private readonly List<SystemBase> _allSystems = [];
    private readonly StepList _updateSystems = new();
    private readonly StepList _updateSystemsCoarse = new();
    private readonly List<ISystemPresetable> _presentSystems = [];

    /// <summary>Called by every system when it is created and when it is destroyed.</summary>
    public void RegisterSystem(SystemBase system, bool enable)
    {
        _allSystems.AddRemove(system, enable);
        _updateSystems.AddRemove(system, enable);
        if (system is ISystemPresetable presetable)
            _presentSystems.AddRemove(presetable, enable);
    }

    /// <summary>Adds or removes an object that is updated in every step of the world.</summary>
    public void RegisterUpdatable(ISystemUpdatable updatable, bool enable) => _updateSystems.AddRemove(updatable, enable);

    /// <summary>
    /// Adds or removes an object that is updated every two seconds of world time. A longer step updates it only once.
    /// </summary>
    public void RegisterCoarseUpdatable(ISystemUpdatable updatable, bool enable) => _updateSystemsCoarse.AddRemove(updatable, enable);

    /// <summary>Waits for the jobs that were started in the last frame.</summary>
    public void PreStep() => LOSSystem?.CompleteUpdate();

    public void Step(in WorldTime time)
    {
        if (Play is null)
            return;
        // Before the first step, the horde has no times.
        if (WorldTime.Tick > 0)
            ZombieSystem?.Skip(WorldTime.Time1, time.Watched.Time0);
        WorldTime = time;
        try { ChallengeSystem?.NotifyTimeElapsed(time.Delta, !time.IsBackground); }
        catch (Exception error) { Log.Exception(error); }
        try { TimeOfDay?.OnUpdate(time.DeltaTime); }
        catch (Exception error) { Log.Exception(error); }
        _updateSystems.Step(time);

        var from = time.Time0.Ticks / CoarseTicks;
        var to = time.Time1.Ticks / CoarseTicks;
        if (from != to)
            _updateSystemsCoarse.Step(time with { Time0 = new(from * CoarseTicks), Time1 = new(to * CoarseTicks) });

        try { PassiveIncome?.Step(time); }
        catch (Exception error) { Log.Exception(error); }
        OnUpdate.Invoke();
    }

    /// <summary>Starts the jobs that run while the frame is drawn.</summary>
    public void PostStep() => LOSSystem?.UpdateContexts();

    protected override void OnAfterFrame()
    {
        LOSManager?.BeginUpdateMap(-1);
        for (var i = 0; i < _presentSystems.Count; i++)
        {
            try { _presentSystems[i].Present(WorldTime); }
            catch (Exception error) { Log.Exception(error); }
        }
        TerrainDecorations?.SetLOSTexture(LOSManager?.DisplayedOutput?.OutputTexture);
    }

    private JobHandle LOSSystem_FillTerrain(JobHandle dependency)
    {
        var sight = LOSSystem!;
        return new FillSightHeights
        {
            Dirty = sight.HeightDirty,
            Size = sight.Size.Size,
            Heights = TerrainSystem!.HeightMap.HeightCells,
            Cells = sight.TerrainCells,
        }.Schedule(dependency);
    }

    /// <summary>Copies the heights that changed to the line of sight, from 32 steps per world unit to 8.</summary>
    private struct FillSightHeights : IJob
    {
        public RectInt Dirty;
        public Int2 Size;
        public NativeArray<HTerrainSystem.HeightData.HeightCell> Heights;
        public NativeArray<LOSSystem.TerrainCell> Cells;

        public readonly void Execute()
        {
            var heights = Heights.AsSpan();
            var cells = Cells.AsSpan();
            for (var y = Math.Max(Dirty.YMin, 0); y < Math.Min(Dirty.YMax, Size.Y); y++)
                for (var x = Math.Max(Dirty.XMin, 0); x < Math.Min(Dirty.XMax, Size.X); x++)
                    cells[x + y * Size.X] = new((short)(heights[x + y * Size.X].Height / 4));
        }
    }
}
