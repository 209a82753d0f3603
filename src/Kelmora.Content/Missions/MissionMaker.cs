using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.WorldLogic;

namespace Kelmora.Content.Missions;

/// <summary>
/// Builds one mission: its name, its tasks, its reward, and the things that its script knows by name.
/// </summary>
internal sealed partial class MissionMaker
{
    private const int Corners = 8;

    private readonly World _world;
    private readonly List<VariableCollection.VariableBinding> _names = [];

    /// <param name="id">The id of the mission, and the name of its script.</param>
    /// <param name="mission">The component of the mission, if it isn't of the usual kind.</param>
    public MissionMaker(World world, string id, string name, string description, Vector2 place, MissionV2? mission = null)
    {
        _world = world;
        var thing = new SceneObject(id, world.MissionSystemV2!.SceneObject);
        thing.Transform.Position = _world.GetLandAt(place);
        Mission = thing.Add(mission ?? new MissionV2());
        Mission.FileId = id;
        Mission.Display = new(name, description, Icons.Mission);
        Mission.Routine = new($"missions/{id}");
        Mission.Difficulty = 0;
        Mission.Variables = thing.Add<VariableCollection>();
        Knows("Self", Mission);
    }

    public MissionV2 Mission { get; }

    /// <summary>
    /// Adds a task. The tasks are listed in the order in which they are done, and saved games know them by their numbers.
    /// </summary>
    public MissionMaker Task(string id, string name)
    {
        Mission.TaskDisplays = [.. Mission.TaskDisplays, new(id, new(name))];
        return this;
    }

    public MissionMaker After(params MissionV2[] missions)
    {
        Mission.Dependencies = missions;
        return this;
    }

    /// <summary>Makes the mission guide the player even when he hasn't taken it up.</summary>
    public MissionMaker Guides()
    {
        Mission.Usages |= MissionV2.MissionUsages.Forced;
        return this;
    }

    /// <summary>A condition that is met when a base has reached a level, as the player counts it.</summary>
    public static WorldCondition Level(string segment, int level) =>
        new WC_BaseLevel { Name = $"{segment} {level}", Filter = new VariablesFilter { Values = new(segment) }, MinLevel = level - 1 };

    /// <summary>Sets the condition on which the mission begins.</summary>
    public MissionMaker When(WorldCondition condition)
    {
        Mission.ActivationCondition = condition;
        return this;
    }

    /// <summary>Sets the reward. Without one, the mission is over as soon as its tasks are done.</summary>
    public MissionMaker Pays(int coins, int gems = 0)
    {
        Mission.RewardOverride =
            new MissionReward
            {
                Name = $"{coins} coins", Resource = new(Assets.Find<Currency>(Money.Coins), coins),
                IconStr = $"{TextExt.StringifyValue(coins, NumberFormat.ClickerFraction)} <icon=Coin> "
            };
        Mission.Difficulty = 1 + gems;
        return this;
    }

    /// <summary>Sets the duration that the list of missions shows, in seconds and without the way there.</summary>
    public MissionMaker Takes(float seconds)
    {
        Mission.AverageDuration = seconds;
        return this;
    }

    /// <summary>Marks a mission beside the story. It is never listed before one of the story.</summary>
    public MissionMaker Aside()
    {
        Mission.Flags &= ~MissionV2.MissionFlags.Important;
        return this;
    }

    /// <summary>Lets the player do the mission himself. Only the way there is walked for him.</summary>
    public MissionMaker ByHand()
    {
        Mission.AutoAIRun = false;
        return this;
    }

    /// <summary>Marks a mission that the player does in a base, for which the squad isn't sent anywhere.</summary>
    public MissionMaker DoneAt(BaseSegment segment)
    {
        Mission.DoneAt = segment;
        return ByHand();
    }

    /// <summary>Marks the mission by which a dark base is lit.</summary>
    public MissionMaker LeadsTo(BaseSegment segment)
    {
        Mission.LeadsTo = segment;
        return this;
    }

    /// <summary>Adds a turret to the reward, which comes to a base in a crate.</summary>
    /// <param name="belowBest">How many levels the turret is below the best that was ever fused, as far as the base
    /// takes such a one.</param>
    public MissionMaker Sends(BaseSegment segment, int belowBest = 4)
    {
        Mission.RewardOverride!.IconStr += " <icon=Crate> ";
        Mission.OnComplete += () =>
        {
            // The levels count down from one above the best.
            if (segment.StoreContext?.GetTurretSpawn(-1 - belowBest) is { } turret)
                // The crate is only selected in view of the base, because the selection would take the view along.
                _world.ForceSpawnTurret(turret, forceSpawn: true, selectCrate: UIPlay.Instance?.GetIsViewing(segment) == true);
        };
        return this;
    }

    public MissionMaker Knows(string name, EngineObject? thing)
    {
        _names.Add(new() { Identifier = name, Reference = thing });
        Mission.Variables!.Variables = [.. _names];
        return this;
    }

    /// <summary>Gives a name to a place on the ground.</summary>
    public MissionMaker Place(string name, float x, float z) => Knows(name, Mark(name, x, z));

    /// <summary>Gives a name to an area around a place.</summary>
    public MissionMaker Area(string name, float x, float z, float radius)
    {
        var area = Mark(name, x, z).Add<PolygonGradient2D>();
        area.Nodes = new PolygonGradient2D.Node[Corners];
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            area.Nodes[i] = new(new(sin * radius, cos * radius));
        }
        return Knows(name, area);
    }

    private SceneObject Mark(string name, float x, float z)
    {
        var place = new SceneObject(name, Mission.SceneObject);
        place.Transform.Position = _world.GetLandAt(new(x, z));
        return place;
    }
}
