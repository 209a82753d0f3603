using Kelmora.Bases;
using Kelmora.Units;

namespace Kelmora;

// Starting and ending the world.
public sealed partial class World
{
    // The steps of the line of sight for each world unit.
    private const int SightScale = 20;

    /// <summary>Starts the world and its systems in the right order. Called once, when the game starts.</summary>
    public void Initialise(Play play)
    {
        Play = play;
        if (Squad is null)
        {
            Squad = SceneObject.Add<Squad>();
            if (Soldier is not null)
                Squad.RegisterSolider(Soldier, true);
        }
        if (BaseSegmentSystem is not null)
        {
            var segments = new List<BaseSegment>();
            GetBelow(segments);
            BaseSegmentSystem.BaseSegments = segments;
        }
        if (TerrainSystem is not null)
        {
            TerrainVisuals?.Initialise(TerrainSystem);
            TerrainSystem.RequireLoaded();
            if (LOSSystem is not null)
            {
                var scale = (int)MathF.Round(TerrainSystem.Scale.ToFloat() * SightScale, MidpointRounding.AwayFromZero);
                LOSSystem.Initialise(1, TerrainSystem.Size, scale);
                LOSSystem.BeginUpdateTerrain += LOSSystem_FillTerrain;
                LOSManager?.Initialise(LOSSystem);
                LOSManager?.SetActiveContextId(0);
            }
            NavigationManager?.Initialise(TerrainSystem);
            Navigation?.Prepare();
        }
        Effects?.Initialise();
        EntityListeners.Initialise(this);
        Squad.Initialise(play);
        for (var i = 0; i < _allSystems.Count; i++)
            Guarded(_allSystems[i], system => system.Initialise(this));
        StaticEntities?.InitialiseEntities(this);
        PolyHit?.Initialise(Squad);
        Initialised.Each(call => call(this, true));
    }

    /// <summary>Called when the save was read. Starts the missions.</summary>
    public void FinishInitialize() => MissionSystemV2?.BeginStartingMissions();

    public void BeginUnload() => MissionSystemV2?.BeginUnload();

    /// <summary>
    /// Initialises entities that came with a scene. Each one without a container gets the nearest
    /// one above it, or the world.
    /// </summary>
    public void InitialiseEntities(IReadOnlyList<MonoEntity?> entities)
    {
        // A base must not determine its state while only some of its buildings are there.
        using var bases = BaseSegmentSystem?.HoldStates() ?? default;
        foreach (var item in entities)
            if (item.IsAlive() && item.Container is null)
                Guarded(item, entity =>
                {
                    entity.Initialise(entity.Template);
                    entity.SetContainer(entity.Transform.Parent?.SceneObject.GetAbove<IEntityContainer>() ?? this);
                });
    }

    protected override void OnDestroy()
    {
        LOSSystem?.Dispose();
        TerrainSystem?.Dispose();
        ScriptingV2.UntypedVariablePool.ForgetAll();
    }

    private static void Guarded<T>(T item, Action<T> call)
    {
        try { call(item); }
        catch (Exception error) { Log.Exception(error); }
    }
}
