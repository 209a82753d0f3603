using Kelmora.Bases;
using Kelmora.Units;

namespace Kelmora;

// How the world starts, and how it ends.
public sealed partial class World
{
    // The line of sight counts 20 steps to a world unit.
    private const int SightScale = 20;

    /// <summary>Brings everything up in its order; called once, when the game starts.</summary>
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

    /// <summary>After the save was read.</summary>
    public void FinishInitialize() => MissionSystemV2?.BeginStartingMissions();

    public void BeginUnload() => MissionSystemV2?.BeginUnload();

    /// <summary>Gives every entity without a container the nearest one above it, or the world.</summary>
    public void InitialiseEntities(IReadOnlyList<MonoEntity?> entities)
    {
        // A base must not judge itself by half of what stands in it.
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
