using System.Threading;
using BenchmarkDotNet.Attributes;
using Kelmora.Content;
using Kelmora.Engine;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Benchmarks;

/// <summary>
/// A frame of the whole game in which nothing changes, without the HUD and with it, over a lit base. The difference is what
/// the HUD costs: no memory, and less than the land itself varies from one run to the next.
/// </summary>
[MemoryDiagnoser]
public class HudBenchmarks
{
    private const double FrameTime = 1 / 60d;

    private readonly ManualClock _clock = new();
    private Canvas _canvas = null!;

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
        MainThread.Enter();
        Clock.Restart(_clock);
        AuthoredWorld.Register();
        Scenes.ReplaceAll(AuthoredWorld.FirstScene);
        while (Game.Instance is not { IsLive: true, Play.IsLoaded: true } || UIPlay.Instance is not { ViewMode: not UIPlay.ViewModes.None })
        {
            Step(1);
            Thread.Yield();
        }
        // Without the story nobody speaks.
        var missions = Game.Instance.Play.World!.MissionSystemV2!;
        missions.BeginUnload();
        missions.SceneObject.Active = false;
        var shore = Game.Instance.Play.World!.BaseSegmentSystem!.BaseSegments[0];
        foreach (var beacon in shore.Activators)
            beacon.Construction.ForceBuildPoints();
        Step(600);
        UIPlay.Instance!.BeginViewSegment(shore);
        Step(300);
        _canvas = UIPlay.Instance.Canvas!;
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark(Baseline = true)]
    public void LandAlone() => Frame();

    [Benchmark]
    public void LandWithHud() => Frame();

    /// <summary>The clock stands still.</summary>
    private void Frame()
    {
        FrameLoop.Step();
        _canvas.Page.Refresh();
    }

    private void Step(int frames)
    {
        for (; frames > 0; frames--)
        {
            _clock.Advance(FrameTime);
            FrameLoop.Step();
        }
    }
}
