using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

/// <summary>A small game with missions whose scripts are written in the test.</summary>
internal sealed class MissionWorld : IDisposable
{
    private readonly GameWorld _game = new();
    private readonly List<(string Id, string Script, Action<MissionV2>? SetUp, string? After)> _plans = [];

    public MissionWorld() => _game.Extend = world =>
    {
        var system = world.MissionSystemV2 = new SceneObject("Missions", world.SceneObject).Add<MissionSystemV2>();
        system.DefaultExploreReward = new MissionReward { Resource = new(world.SceneObject.GetAbove<Play>()!.StandardResource, 10) };
        var made = new Dictionary<string, MissionV2>();
        foreach (var (id, script, setUp, after) in _plans)
        {
            Texts.Add($"en/missions/{id}", script);
            var mission = made[id] = (MissionV2)new SceneObject(id, system.SceneObject).Add(new MissionV2
            {
                FileId = id, Routine = new($"missions/{id}"), Difficulty = 0, TaskDisplays = [new("one", new("One")), new("two", new("Two"))],
            });
            mission.Dependencies = after is null ? [] : [made[after]];
            setUp?.Invoke(mission);
        }
    };

    public GameWorld Game => _game;
    public Play Play => _game.Play;
    public MissionSystemV2 System => _game.World.MissionSystemV2!;
    public LogRecorder Log => _game.Log;

    public MissionWorld Add(string id, string script, Action<MissionV2>? setUp = null, string? after = null)
    {
        _plans.Add((id, script, setUp, after));
        return this;
    }

    public MissionWorld Start()
    {
        _game.Start();
        return this;
    }

    public MissionV2 Find(string id) => System.FindMission(id)!;
    public MissionInstanceV2? Instance(string id) => System.GetMissionInstance(Find(id));

    /// <summary>Removes all missions, to add those of another version before a <see cref="Reload"/>.</summary>
    public MissionWorld Clear()
    {
        _plans.Clear();
        return this;
    }

    /// <summary>Saves the game, closes it and loads it again.</summary>
    public void Reload()
    {
        _game.Game.SaveGame();
        _game.Start();
    }

    public void Dispose() => _game.Dispose();
}
