using BenchmarkDotNet.Attributes;
using Kelmora.Hud;

namespace Kelmora.Benchmarks;

/// <summary>
/// A frame of the whole game in which nothing changes, without the HUD and with it, over a lit base. The difference is what
/// the HUD costs: no memory, and less than the land itself varies from one run to the next.
/// </summary>
[MemoryDiagnoser]
public class HudBenchmarks : BenchmarkedGame
{
    [GlobalSetup(Target = nameof(LandAlone))]
    public void StartWithoutHud()
    {
        StartWithHud();
        UIPlay.Instance!.SceneObject.Active = false;
        Step(10);
    }

    [GlobalSetup(Target = nameof(LandWithHud))]
    public void StartWithHud()
    {
        Start();
        // Without the missions no speaker appears.
        var missions = Game.Instance!.Play.World!.MissionSystemV2!;
        missions.BeginUnload();
        missions.SceneObject.Active = false;
        ViewFirstBase();
    }

    [Benchmark(Baseline = true)]
    public void LandAlone() => Frame();

    [Benchmark]
    public void LandWithHud() => Frame();
}
