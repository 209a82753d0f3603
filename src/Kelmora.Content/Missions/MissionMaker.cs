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

/// <summary>Puts one mission together: what it is called, what is to be done, what it pays, and the things that its script has names for.</summary>
internal sealed partial class MissionMaker
{
    private const int Corners = 8;

    private readonly World _world;
    private readonly List<VariableCollection.VariableBinding> _names = [];

    /// <param name="id">Also the name of its script.</param>
    /// <param name="mission">For one of another kind than the usual.</param>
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

    /// <summary>In the order in which they are done.</summary>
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

    /// <summary>Leads the player by the hand, also when he took up no mission.</summary>
    public MissionMaker Guides()
    {
        Mission.Usages |= MissionV2.MissionUsages.Forced;
        return this;
    }

    /// <summary>A base has come to a level, as the player reads it.</summary>
    public static WorldCondition Level(string segment, int level) =>
        new WC_BaseLevel { Name = $"{segment} {level}", Filter = new VariablesFilter { Values = new(segment) }, MinLevel = level - 1 };

    /// <summary>Begins once the world is so far.</summary>
    public MissionMaker When(WorldCondition condition)
    {
        Mission.ActivationCondition = condition;
        return this;
    }

    /// <summary>Without any it pays nothing, and is over when it is done.</summary>
    public MissionMaker Pays(int coins, int gems = 0)
    {
        Mission.RewardOverride =
            new MissionReward { Name = $"{coins} coins", Resource = new(Assets.Find<Currency>(Money.Coins), coins),
                IconStr = $"{TextExt.StringifyValue(coins, NumberFormat.ClickerFraction)} <icon=Coin> " };
        Mission.Difficulty = 1 + gems;
        return this;
    }

    /// <summary>Seconds, without the way there, as the list of missions tells them.</summary>
    public MissionMaker Takes(float seconds)
    {
        Mission.AverageDuration = seconds;
        return this;
    }

    /// <summary>Something for who has time: it is never listed before the story.</summary>
    public MissionMaker Aside()
    {
        Mission.Flags &= ~MissionV2.MissionFlags.Important;
        return this;
    }

    /// <summary>Only the way there is walked for the player: what is to be fought, read or marvelled at is his.</summary>
    public MissionMaker ByHand()
    {
        Mission.AutoAIRun = false;
        return this;
    }

    /// <summary>In a base, by the player: nobody walks anywhere for it.</summary>
    public MissionMaker DoneAt(BaseSegment segment)
    {
        Mission.DoneAt = segment;
        return ByHand();
    }

    /// <summary>This is the way to a base that is still dark.</summary>
    public MissionMaker LeadsTo(BaseSegment segment)
    {
        Mission.LeadsTo = segment;
        return this;
    }

    /// <summary>A turret comes by crate to a base.</summary>
    /// <param name="belowBest">The best that was ever fused; or as near to that as the base takes.</param>
    public MissionMaker Sends(BaseSegment segment, int belowBest = 4)
    {
        Mission.RewardOverride!.IconStr += " <icon=Crate> ";
        Mission.OnComplete += () =>
        {
            // Bases count down from one above the best.
            if (segment.StoreContext?.GetTurretSpawn(-1 - belowBest) is { } turret)
                // Whoever is out with the hero stays there: the selection would take the view along.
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

    /// <summary>Names a place on the ground.</summary>
    public MissionMaker Place(string name, float x, float z) => Knows(name, Mark(name, x, z));

    /// <summary>Names an area around a place.</summary>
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
