using System;
using System.Numerics;
using Kelmora.Content.Places;
using Kelmora.Engine;
using Kelmora.Engine.Graphics;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Tests.Zombies;

/// <summary>
/// A flat field with the whole horde of the game on it, seen from above. Its clock is moved by <see cref="Step"/> alone.
/// </summary>
internal sealed class HordeField
{
    public const float Frame = 1 / 60f;

    private const double CellSize = 2;

    private uint _tick;

    /// <param name="cells">The field's side, in steps of two units.</param>
    /// <param name="extend">Adds to the world before it starts.</param>
    public HordeField(Scene scene, int cells = 64, Action<HordeField>? extend = null, params ZombieConfiguration[] kinds)
    {
        var root = new SceneObject("Game");
        Play = root.Add<Play>();
        Play.World = World = new SceneObject("World", root).Add<World>();
        var land = new HTerrainData { Data = "" };
        land.Initialise(new Int2(cells, cells), XReal.Create(CellSize));
        World.TerrainSystem = land;

        Registry = World.ZombieSystem = new SceneObject("Horde", World.SceneObject).Add<ZSystem>();
        Registry.Templates = Array.ConvertAll(kinds.Length > 0 ? kinds : [Walker], MakeTemplate);
        Map = Registry.ZombieMapSystem = Add<ZMapSystem>("Map");
        Targets = Registry.ZombieTargetSystem = Add<ZTargetSystem>("Targets");
        Spawners = Registry.ZombieSpawnSystem = Add<ZSpawnSystem>("Spawners");
        Visuals = Registry.ZombieVisualsSystem = Add<ZVisualsSystem>("Visuals");
        Habits = new HordeHabits(Registry);

        var eye = new SceneObject("Eye", root);
        Eye = eye.Transform;
        eye.Transform.Position = new Vector3(cells, cells * 2, cells);
        eye.Transform.Rotation = Turn.Euler(90, 0, 0);
        eye.Add(new CameraManagerZombies { MainCamera = (Camera)eye.Add(new Camera { FieldOfView = 90, Enabled = false }) });

        extend?.Invoke(this);
        scene.Add(root);
        Play.Initialise();
        Step();
    }

    public static ZombieConfiguration Walker => new()
    {
        HPBase = 3, WalkSpeed = 0.3f, Speed = 1.5f,
        Behaviours = ZombieBehaviourFlags.AttackSource | ZombieBehaviourFlags.AttackInRange | ZombieBehaviourFlags.MeleeAttack,
    };

    public Play Play { get; }
    public World World { get; }
    public ZSystem Registry { get; }
    public ZMapSystem Map { get; }
    public ZTargetSystem Targets { get; }
    public ZSpawnSystem Spawners { get; }
    public ZVisualsSystem Visuals { get; }
    public HordeHabits Habits { get; }

    /// <summary>A camera that looks straight down.</summary>
    public Transform Eye { get; }

    public TimeSpan Time { get; private set; } = TimeSpan.FromSeconds(1000);

    /// <summary>One step of the world, then one look at it.</summary>
    public void Step(float seconds = Frame)
    {
        var end = Time + TimeSpan.FromSeconds(seconds);
        World.Step(new WorldTime { Tick = ++_tick, Time0 = Time, Time1 = end });
        Time = end;
        Visuals.Present(World.WorldTime);
    }

    public void Run(double seconds)
    {
        for (var end = Time + TimeSpan.FromSeconds(seconds); Time < end;)
            Step();
    }

    /// <summary>Steps until a condition holds. False when that takes too long.</summary>
    public bool RunUntil(Func<bool> happens, double atMost)
    {
        for (var end = Time + TimeSpan.FromSeconds(atMost); !happens(); Step())
            if (Time >= end)
                return false;
        return true;
    }

    /// <summary>Adds a sleeper, and returns the index of its record.</summary>
    public int Add(float x, float z, string behaviour = "Idle", uint seed = 0) =>
        Registry.AddZombie(new Vector3(x, 0, z), 0, seed, Registry.GetBehaviourByName(behaviour));

    public ref ZombieData Record(int index) => ref Registry.Zombies[index];

    /// <summary>The name of a sleeper's behaviour.</summary>
    public string Does(int index) => Registry.Behaviours[Record(index).BehaviourId]!.SceneObject.Name;

    /// <summary>Adds a target at a place, with the line that keeps sleepers out.</summary>
    public Victim AddTarget(int id, ZTargetSystem.TargetTypes type, Vector3 place, params Vector2[] line)
    {
        var victim = new Victim { Index = -1 };
        victim.Index = Targets.RegisterTarget(id, true, victim);
        Targets.SetTargetData(victim.Index, new ZTargetSystem.TargetData { Type = type, SegmentId = -1, Location = place });
        if (line.Length == 0)
            return victim;
        Map.ObstructionsMap.AllocateObstruction(victim.Index, isClosedPolygon: false);
        line.CopyTo(Map.ObstructionsMap.RequireObstructionPoints(victim.Index, line.Length).AsSpan());
        Map.ObstructionsMap.CalculateRange(victim.Index);
        return victim;
    }

    private T Add<T>(string name) where T : Component, new() => new SceneObject(name, Registry.SceneObject).Add<T>();

    private static EZombie MakeTemplate(ZombieConfiguration kind) => (EZombie)new SceneObject("Sleeper").Add(new EZombie
    {
        Type = new ZombieType { Name = "Sleeper", Size = new Vector2(0.7f), Configuration = kind },
        AnimationBundle = new AnimationBundle
        {
            Animations = Array.ConvertAll(
                (string[])["Emerge", "Idle", "Walk", "Run", "Attack", "Death", "Stunned", "Knockback", "Burrow"],
                static name => new AnimationBundle.Animation { Name = name, Duration = name == "Attack" ? 1 : 2, Frames = [0] }),
        },
    });

    /// <summary>A target that counts the damage it takes.</summary>
    public sealed class Victim : IZombieTarget
    {
        public int Index;
        public int Damage;
        public readonly System.Collections.Generic.List<(int Amount, int Zombie)> Strikes = [];

        public void TakeDamage(int amount, int zombieIndex)
        {
            Damage += amount;
            Strikes.Add((amount, zombieIndex));
        }
    }
}
