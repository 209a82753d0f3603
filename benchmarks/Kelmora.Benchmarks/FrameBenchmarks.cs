using BenchmarkDotNet.Attributes;
using Kelmora.Engine;

namespace Kelmora.Benchmarks;

/// <summary>
/// A frame of a large world in which a tenth of the components are called, beside the bare calls. The frame may
/// take twice as long, and allocates nothing.
/// </summary>
[MemoryDiagnoser]
public class FrameBenchmarks
{
    private const int Components = 50_000;
    private const int Movers = Components / 10;

    private readonly Mover[] _movers = new Mover[Movers];

    private class Idler : Component
    {
        protected int Moves;

        public virtual void Move() { }
    }

    private sealed class Mover : Idler
    {
        public override void Move() => Moves++;
        protected override void OnFrame() => Moves++;
    }

    [GlobalSetup]
    public void Build()
    {
        Clock.Use(new ManualClock());
        var scene = Scenes.Create("Benchmark");
        for (var i = 0; i < Components; i++)
        {
            var thing = scene.Add("thing");
            if (i % 10 == 0)
                _movers[i / 10] = thing.Add<Mover>();
            else
                thing.Add<Idler>();
        }
        FrameLoop.Step();
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark(Baseline = true)]
    public void VirtualCalls()
    {
        foreach (Idler mover in _movers)
            mover.Move();
    }

    [Benchmark]
    public void Frame() => FrameLoop.Step();
}
