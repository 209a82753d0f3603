/*
 * Measures what World.Step costs for 450 buildings when only a moment passes. Build makes the
 * game, its world and ten activated segments, starts a fresh game, and then puts a mint or a gun
 * into the segments once for each building. Step and AMonthAway both start from _time, which stays
 * fixed, so each call covers the same span again. PlainLoop goes over _all, the list that Build
 * gathers from the segments, and keeps its own time in _due.
 */
using System;
using System.Collections.Generic;
using BenchmarkDotNet.Attributes;
using Kelmora.Bases;
using Kelmora.Engine;
using Kelmora.Store;

namespace Kelmora.Benchmarks;

/// <summary>
/// Ten lit bases with 300 buildings that pay and 150 turrets, none of which has to pay or shoot: a step of the world, beside a
/// plain loop that checks whether each is due. Also a month of absence in one step.
/// </summary>
[MemoryDiagnoser]
public class BaseBenchmarks
{
    private const int Bases = 10;
    private const int BuildingsEach = 30;
    private const int TurretsEach = 15;

    private readonly ManualClock _clock = new();
    private readonly List<EBuilding> _all = [];
    private World _world = null!;
    private TimeSpan _time = TimeSpan.FromDays(9_000);
    private double _due;

    [GlobalSetup]
    public void Build()
    {
        MainThread.Enter();
        Clock.Use(_clock);
        var coins = new Currency { Name = "Coins", Flags = Currency.CurrencyFlags.Standard };
        var root = new SceneObject("Game");
        var play = root.Add<Play>();
        var purse = root.Add<ResourceItem>();
        purse.Currency = coins;
        (play.StandardResource, play.Resources) = (coins, [purse]);
        _world = play.World = new SceneObject("World", root).Add<World>();
        _world.BaseSegmentSystem = new SceneObject("Bases", _world.SceneObject).Add<BaseSegmentSystem>();
        for (var i = 0; i < Bases; i++)
        {
            var owner = new SceneObject("Base", _world.SceneObject);
            owner.Transform.LocalPosition = new(i * 100, 0, 0);
            owner.Add(new BaseSegment { Configuration = new() { InitialMode = BaseSegment.Modes.Activated, EnableLure = false, LOSRange = 0 } });
        }
        Scenes.Create("Benchmark").Add(root);
        play.Initialise();
        play.BeginFreshGame();

        var mint = new SceneObject("Mint").Add<EBuildingIncome>();
        mint.Type = new BuildingType { Name = "Mint" };
        mint.Levelable.BaseState = new(6, new(coins, 4));
        var gun = MakeGun(coins);
        foreach (var segment in _world.BaseSegmentSystem.BaseSegments)
        {
            for (var i = 0; i < BuildingsEach; i++)
                MonoEntityExt.Create(mint, segment, segment.Transform);
            for (var i = 0; i < TurretsEach; i++)
                MonoEntityExt.Create(gun, segment, segment.Transform);
        }
        // Structures is read only after both kinds of building have been created, or the plain
        // loop would look at fewer buildings than the world does.
        foreach (var segment in _world.BaseSegmentSystem.BaseSegments)
            _all.AddRange(segment.Structures);
        // One step runs here so that the work of a first step is not part of the measurement.
        Step();
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    /// <summary>A frame in which no building has to pay.</summary>
    [Benchmark]
    public void Step()
    {
        _clock.Advance(1e-4);
        // The span is one tick, 100 nanoseconds.
        _world.Step(new() { Time0 = _time, Time1 = _time + TimeSpan.FromTicks(1) });
    }

    /// <summary>Checks whether each building has power and has to pay.</summary>
    [Benchmark(Baseline = true)]
    public double PlainLoop()
    {
        _due += 1e-4;
        var paid = 0d;
        foreach (var building in _all)
        {
            // These intervals repeat the 6 of the mint's BaseState and the gun's IncomeInterval of
            // 10; change them together.
            var interval = building is ETurret ? 10 : 6;
            // A payment is due when a multiple of the interval lies within the last 1e-4. With an
            // interval of 6, going from 5.99995 to 6.00005 lifts the floor from 0 to 1.
            if (building.IsPowered && Math.Floor(_due / interval) != Math.Floor((_due - 1e-4) / interval))
                paid += building.Position.X;
        }
        // Returning the sum keeps the loop from being optimised away.
        return paid;
    }

    [Benchmark]
    public void AMonthAway() => _world.Step(new() { IsBackground = true, Time0 = _time, Time1 = _time + TimeSpan.FromDays(30) });

    private static ETurret MakeGun(Currency coins)
    {
        var body = new SceneObject("Gun");
        var gun = body.Add<ETurret>();
        var head = new SceneObject("Head", body);
        (gun.YawPivots, gun.PitchPivots) = ([head.Transform], [head.Transform]);
        gun.Type = new TurretType { Name = "Gun", LevelCount = 1, LevelConfigs = [new() { Income = new(coins, 2), IncomeInterval = 10, Range = 12 }] };
        return gun;
    }
}
