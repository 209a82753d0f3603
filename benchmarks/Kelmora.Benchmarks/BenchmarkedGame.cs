/*
 * Starts the real game under a manual clock, so that derived benchmarks decide when time passes.
 * Start must come first: it loads the scene and sets _canvas, which Frame needs. ViewFirstBase
 * then lights a base and lets the view settle, after which Frame can be measured.
 */
using System.Threading;
using BenchmarkDotNet.Attributes;
using Kelmora.Content;
using Kelmora.Engine;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Benchmarks;

/// <summary>The whole game for a benchmark, with its first base lit and in view.</summary>
public abstract class BenchmarkedGame
{
    private const double FrameTime = 1 / 60d;

    private readonly ManualClock _clock = new();
    private Canvas _canvas = null!;

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    protected void Start()
    {
        MainThread.Enter();
        Clock.Restart(_clock);
        AuthoredWorld.Register();
        Scenes.ReplaceAll(AuthoredWorld.FirstScene);
        // Loading may need other threads, so each turn runs a frame and then yields. The loop has
        // no limit and ends only when world and view are both ready.
        while (Game.Instance is not { IsLive: true, Play.IsLoaded: true } || UIPlay.Instance is not { ViewMode: not UIPlay.ViewModes.None })
        {
            Step(1);
            Thread.Yield();
        }
        _canvas = UIPlay.Instance.Canvas!;
    }

    protected void ViewFirstBase()
    {
        var shore = Game.Instance!.Play.World!.BaseSegmentSystem!.BaseSegments[0];
        foreach (var beacon in shore.Activators)
            beacon.Construction.ForceBuildPoints();
        // At 60 frames a second this is ten seconds, and the view then gets five.
        Step(600);
        UIPlay.Instance!.BeginViewSegment(shore);
        Step(300);
    }

    /// <summary>Runs a frame while the clock stands still.</summary>
    protected void Frame()
    {
        FrameLoop.Step();
        _canvas.Page.Refresh();
    }

    protected void Step(int frames)
    {
        for (; frames > 0; frames--)
        {
            _clock.Advance(FrameTime);
            FrameLoop.Step();
        }
    }
}
