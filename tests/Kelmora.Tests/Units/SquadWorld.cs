using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Places;
using Kelmora.Engine.Graphics;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Tests.Terrain;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Tests.Units;

/// <summary>A small game on flat ground: an armed hero in the middle of it, and sleepers that behave as in the game.</summary>
internal sealed class SquadWorld : IDisposable
{
    public static readonly Vector3 Middle = new(64, 0, 64);

    /// <summary>Called to add things to the world before it starts.</summary>
    public Action<World>? Extend { get; init; }

    public SquadWorld()
    {
        Assets.Register(Wardrobe.Make);
        Game.Extend = Build;
    }

    public GameWorld Game { get; } = new();
    public World World => Game.World;
    public ESoldier Hero => World.Soldier!;
    public Squad Squad => World.Squad!;
    public ZSystem Horde => World.ZombieSystem!;

    /// <summary>The hero's weapon, which is a new one with every start.</summary>
    public EI_Weapon Rifle { get; private set; } = null!;

    public SquadWorld Start()
    {
        Game.Start();
        return this;
    }

    public void Run(double seconds, int framesPerSecond = 60) => Game.Run(seconds, framesPerSecond);

    public void Dispose() => Game.Dispose();

    public ESoldier AddSoldier(World world, string name, Vector3 place)
    {
        var body = new SceneObject(name, world.SceneObject);
        body.Transform.Position = place;
        var soldier = body.Add<ESoldier>();
        soldier.FileId = name;
        soldier.Weapon = Rifle;
        soldier.Model = UnitFigure.Fit(body, People.Soldier());
        soldier.Customizations = Assets.Find<PlayerCustomizations>(Wardrobe.PlainLook);
        world.StaticEntities ??= world.SceneObject.Add<WorldProxy>();
        world.StaticEntities.StaticEntities = [.. world.StaticEntities.StaticEntities, soldier];
        return soldier;
    }

    /// <summary>Adds a sleeper at this distance from the middle, awake or not, and returns its id.</summary>
    public uint AddSleeper(float x, float z, string does = "Idle") =>
        Horde.PackZombieId(Horde.AddZombie(Middle + new Vector3(x, 0, z), 0, 0, Horde.GetBehaviourByName(does)));

    /// <summary>Adds sleepers in a ring around the hero, which all come for him.</summary>
    public List<uint> Surround(int count, float distance)
    {
        var ids = new List<uint>();
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            ids.Add(AddSleeper(sin * distance, cos * distance));
            Horde.SetAggro(ids[^1], Hero.InstanceId);
        }
        return ids;
    }

    private void Build(World world)
    {
        Rifle = new EI_Weapon
        {
            Name = "Rifle", FileId = "rifle", Visuals = [Wardrobe.Find("Rifle")], ShootEffect = new SceneObject("Shots").Add<SE_Bullets>(),
        };
        world.TerrainSystem = Terrains.Create(64, 64);
        world.BaseSegmentSystem = new SceneObject("Bases", world.SceneObject).Add<BaseSegmentSystem>();
        world.EntityMap = world.SceneObject.Add<EntityMap>();
        world.Soldier = AddSoldier(world, "hero", Middle);
        AddHorde(world);

        var eye = new SceneObject("Eye", world.SceneObject);
        eye.Transform.Position = Middle + new Vector3(0, 100, 0);
        eye.Transform.Rotation = Turn.Euler(90, 0, 0);
        eye.Add(new CameraManagerZombies { MainCamera = (Camera)eye.Add(new Camera { FieldOfView = 90, Enabled = false }) });
        Extend?.Invoke(world);
    }

    private void AddHorde(World world)
    {
        var horde = world.ZombieSystem = new SceneObject("Horde", world.SceneObject).Add<ZSystem>();
        horde.Templates =
        [
            (EZombie)new SceneObject("Walker").Add(new EZombie
            {
                Type = new ZombieType
                {
                    Name = "Walker",
                    IncomeOnDeath = new ResourceSet(Game.Coins.Currency, 3),
                    Configuration = new ZombieConfiguration
                    {
                        HPBase = 3, WalkSpeed = 0.3f, Speed = 1.5f,
                        Behaviours = ZombieBehaviourFlags.AttackSource | ZombieBehaviourFlags.AttackInRange | ZombieBehaviourFlags.MeleeAttack,
                    },
                },
                AnimationBundle = new AnimationBundle
                {
                    Animations = Array.ConvertAll(
                        (string[])["Emerge", "Idle", "Walk", "Run", "Attack", "Death", "Stunned", "Knockback", "Burrow"],
                        static name => new AnimationBundle.Animation { Name = name, Duration = name == "Attack" ? 1 : 2, Frames = [0] }),
                },
            }),
        ];
        horde.ZombieMapSystem = Add<ZMapSystem>("Map");
        horde.ZombieTargetSystem = Add<ZTargetSystem>("Targets");
        horde.ZombieVisualsSystem = Add<ZVisualsSystem>("Visuals");
        _ = new HordeHabits(horde);

        T Add<T>(string name) where T : Component, new() => new SceneObject(name, horde.SceneObject).Add<T>();
    }
}
