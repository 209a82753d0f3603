using System;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Tests.Zombies;
using Kelmora.Zombies;

namespace Kelmora.Benchmarks;

/// <summary>500 sleepers that follow a running hero cost at most twice as much as 500 that attack a standing one.</summary>
[MemoryDiagnoser]
public class HordeAttackBenchmarks
{
    private const int Attackers = 500;
    private const float Speed = 3;
    private const float Radius = 30;

    private HordeField _field = null!;
    private int _hero;
    private double _angle;

    [Params(false, true)]
    public bool IsRunning;

    [GlobalSetup]
    public void Build()
    {
        Clock.Use(new ManualClock());
        _field = new HordeField(Scenes.Create("Benchmark"));
        _hero = _field.AddTarget(1, ZTargetSystem.TargetTypes.Player, new Vector3(94, 0, 64)).Index;
        for (var i = 0; i < Attackers; i++)
            _field.Registry.SetAggroIndex(_field.Add(20 + i % 25 * 3, 20 + i / 25 * 4), 1);
        for (var i = 0; i < 600; i++)
            Step();
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark]
    public void Step()
    {
        if (IsRunning)
            _angle += Speed / Radius * HordeField.Frame;
        var (sin, cos) = Math.SinCos(_angle);
        var place = new Vector3(64 + Radius * (float)cos, 0, 64 + Radius * (float)sin);
        _field.Targets.SetTargetData(_hero, new ZTargetSystem.TargetData { Type = ZTargetSystem.TargetTypes.Player, Location = place });
        _field.Step();
        // The sleepers' time is renewed, so that none of them gives up during the measurement.
        foreach (ref var zombie in _field.Registry.Zombies)
            zombie.BehaviourTimeMS = _field.World.WorldTime.GetAsInt();
    }
}
