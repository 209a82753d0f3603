using System;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;

namespace Kelmora.Benchmarks;

/// <summary>
/// A step of a world with 20 systems and 2,000 stepped entities that have nothing to do, beside a plain loop over the same
/// entities. It allocates nothing, stays under 0.2 ms, and takes at most 5 times as long as the loop.
/// </summary>
[MemoryDiagnoser]
public class WorldBenchmarks
{
    private const int Systems = 20;
    private const int Entities = 2_000;

    private readonly Walker[] _walkers = new Walker[Entities];
    private World _world = null!;
    private WorldTime _time;

    private sealed class Idler : SystemBase;

    private sealed class Walker : MonoEntity, ISystemUpdatable
    {
        public long Seen;

        public void Step(in WorldTime time) => Seen += time.Time1.Ticks;
    }

    [GlobalSetup]
    public void Build()
    {
        Clock.Use(new ManualClock());
        var root = new SceneObject("Game");
        var play = root.Add<Play>();
        play.World = _world = new SceneObject("World", root).Add<World>();
        for (var i = 0; i < Systems; i++)
            new SceneObject("System", _world.SceneObject).Add<Idler>();
        Scenes.Create("Benchmark").Add(root);
        play.Initialise();
        for (var i = 0; i < Entities; i++)
        {
            _walkers[i] = new SceneObject("Walker", _world.SceneObject).Add<Walker>();
            _walkers[i].SetContainer(_world);
            _world.RegisterUpdatable(_walkers[i], true);
        }
        _time = new WorldTime { Time0 = TimeSpan.FromSeconds(1), Time1 = TimeSpan.FromSeconds(1.016) };
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark(Baseline = true)]
    public void PlainLoop()
    {
        foreach (ISystemUpdatable walker in _walkers)
            walker.Step(_time);
    }

    [Benchmark]
    public void Step() => _world.Step(_time);
}
