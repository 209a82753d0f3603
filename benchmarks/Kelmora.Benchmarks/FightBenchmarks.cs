/*
 * Measures combat without the rest of the frame. Build creates a HordeField, whose callback
 * AddFighters sets up soldiers and turrets, then adds the sleepers and runs two seconds of
 * fighting, so that the measurement starts with weapons in hand and targets chosen. Fight then
 * calls soldiers, turrets and the turrets' shots itself, in place of FrameLoop. PlainLoop does
 * only the search for the nearest sleeper, over the same Registry.
 */
using System;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Engine;
using Kelmora.Tests.Zombies;
using Kelmora.Units;

namespace Kelmora.Benchmarks;

/// <summary>
/// A frame of 20 soldiers and 100 turrets in the middle of 1,000 sleepers, from the choice of a target to the shot, beside a plain loop
/// that looks at every pair of them. At most 4 times as long, and nothing is allocated.
/// </summary>
[MemoryDiagnoser]
public class FightBenchmarks
{
    private const int Soldiers = 20;
    private const int Turrets = 100;
    private const int TurretRange = 12;
    private const int Sleepers = 1_000;
    private const int Side = 100;
    private const float Frame = 1 / 60f;

    private readonly ManualClock _clock = new();
    private readonly ESoldier[] _soldiers = new ESoldier[Soldiers];
    private readonly ETurret[] _turrets = new ETurret[Turrets];
    private SE_Bullets _shots = null!;
    private HordeField _field = null!;

    [GlobalSetup]
    public void Build()
    {
        Clock.Use(_clock);
        Assets.Register(Wardrobe.Make);
        var random = new Random(1);
        _field = new HordeField(Scenes.Create("Benchmark"), Side * 6 / 10, AddFighters, HordeField.Walker with { HPBase = 255 });
        // This needs _soldiers to be filled, which AddFighters does while the field is made.
        // Taking the soldiers in turn gives each of them 50 sleepers.
        for (var i = 0; i < Sleepers; i++)
            _field.Registry.SetAggroIndex(_field.Add(random.Next(Side), random.Next(Side)), _soldiers[i % Soldiers].InstanceId);
        // The soldiers take up their weapons, and the first shots are fired.
        for (var i = 0; i < 120; i++)
        {
            _clock.Advance(Frame);
            FrameLoop.Step();
            // The turrets are stepped by hand with the world's time, here as in Fight.
            StepTurrets();
        }
        // Fighters without a target would make the benchmark fast and meaningless, so the setup
        // fails instead.
        if (!Array.TrueForAll(_soldiers, static soldier => soldier.WeaponBinding is not null && soldier.CurrentTarget.Target.IsSet)
            || !Array.TrueForAll(_turrets, static turret => turret.Target.IsSet))
            throw new InvalidOperationException("The soldiers and turrets do not fight.");
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark(Baseline = true)]
    public float PlainLoop()
    {
        var sum = 0f;
        foreach (var soldier in _soldiers)
            sum += FindNearest(soldier.Position, soldier.AutoAttackRange);
        foreach (var turret in _turrets)
            sum += FindNearest(turret.Position, TurretRange);
        return sum;
    }

    [Benchmark]
    public void Fight()
    {
        _clock.Advance(Frame);
        // FrameLoop.Step does not run here, so Clock has to be moved on by hand after its source.
        Clock.Advance();
        foreach (var soldier in _soldiers)
            soldier.CallFrame();
        StepTurrets();
        // The shots come last, after the turrets have had their chance to fire in this frame.
        // _shots belongs to the turrets; the rifles have an effect of their own.
        _shots.CallFrame();
    }

    private void StepTurrets()
    {
        foreach (var turret in _turrets)
            turret.Step(_field.World.WorldTime);
    }

    private float FindNearest(Vector3 place, float range)
    {
        // Distances stay squared, which saves a root for each of the 120,000 pairs. If no sleeper
        // is in range the result is the squared range itself, 144 for a turret.
        var nearest = range * range;
        foreach (ref readonly var sleeper in _field.Registry.Zombies.AsSpan())
            nearest = MathF.Min(nearest, Vector3.DistanceSquared(sleeper.Position, place));
        return nearest;
    }

    private void AddFighters(HordeField field)
    {
        field.World.BaseSegmentSystem = new SceneObject("Bases", field.World.SceneObject).Add<BaseSegmentSystem>();
        var rifle = new EI_Weapon { Name = "Rifle", Visuals = [Wardrobe.Find("Rifle")], ShootEffect = new SceneObject("Shots").Add<SE_Bullets>() };
        var proxy = field.World.StaticEntities = field.World.SceneObject.Add<WorldProxy>();
        // Soldiers take the slots 0 to 19 and turrets 20 to 119, so the turret loop has to add
        // Soldiers to its index.
        proxy.StaticEntities = new MonoEntity[Soldiers + Turrets];
        for (var i = 0; i < Soldiers; i++)
        {
            var body = new SceneObject("Soldier", field.World.SceneObject);
            // Five in a row, 20 apart: soldier 7 stands at x = 50, z = 35.
            body.Transform.Position = new(10 + i % 5 * 20, 0, 15 + i / 5 * 20);
            proxy.StaticEntities[i] = _soldiers[i] = body.Add<ESoldier>();
            _soldiers[i].Weapon = rifle;
            _soldiers[i].Model = UnitFigure.Fit(body, People.Soldier());
        }
        _shots = new SceneObject("Turret shots", field.World.SceneObject).Add<SE_Bullets>();
        var kind = new TurretType { Name = "Gun", LevelCount = 1, LevelConfigs = { new() { Range = TurretRange } } };
        for (var i = 0; i < Turrets; i++)
        {
            var body = new SceneObject("Turret", field.World.SceneObject);
            // A grid of ten by ten, 10 apart. With a range of 12, each turret also covers the
            // places of its direct neighbours.
            body.Transform.Position = new(5 + i % 10 * 10, 0, 5 + i / 10 * 10);
            var head = new SceneObject("Head", body).Transform;
            // A single head serves as the pivot for aim, yaw and pitch, so all turning ends up in
            // one transform.
            proxy.StaticEntities[Soldiers + i] = _turrets[i] =
                (ETurret)body.Add(new ETurret { Type = kind, ShootEffect = _shots, AimPivot = head, YawPivots = [head], PitchPivots = [head] });
        }
    }
}
