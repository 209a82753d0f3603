using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using BenchmarkDotNet.Attributes;
using Kelmora.Bases;
using Kelmora.Content;
using Kelmora.Content.Kinds;
using Kelmora.Engine;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Benchmarks;

/// <summary>
/// The turret store with 50 cards, pulled up and down. The baseline pulls the same cards while nobody looks after them: that is
/// what the toolkit takes for it. The difference is what prices, bases and purses cost in a frame.
/// </summary>
[MemoryDiagnoser]
public class StoreBenchmarks
{
    private const int Cards = 50;
    private const double FrameTime = 1 / 60d;

    private readonly ManualClock _clock = new();
    private readonly List<UITurretStoreItem> _cards = [];
    private UITurretStore _store = null!;
    private ScrollView _list = null!;
    private Canvas _canvas = null!;
    private int _frame;

    [GlobalSetup(Targets = [nameof(StorePulled), nameof(StoreAtRest)])]
    public void Open()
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
        var world = Game.Instance.Play.World!;
        var shore = world.BaseSegmentSystem!.BaseSegments[0];
        foreach (var beacon in shore.Activators)
            beacon.Construction.ForceBuildPoints();
        Turrets.Popgun.Type!.LevelCount = Cards;
        world.ChallengeSystem!.Statistics.MaxTurretGlobalLevel = Cards + 5;
        Step(600);
        var hud = UIPlay.Instance!;
        hud.BeginViewSegment(shore);
        Step(300);
        var buttons = new List<Button>();
        hud.SceneObject.GetBelow(buttons);
        buttons.First(button => button.SceneObject.Name == "Turrets").Click();
        Step(60);
        _store = (UITurretStore)hud.CommandUI!.GetObjectNoLoad()!.Active!;
        _store.SceneObject.GetBelow(_cards);
        _list = _store.SceneObject.GetBelow<ScrollView>()!;
        _canvas = hud.Canvas!;
        if (_cards.Count < Cards)
            throw new InvalidOperationException($"There are only {_cards.Count} cards.");
        for (var i = 0; i < 300; i++)
            Pull();
    }

    [GlobalSetup(Target = nameof(CardsPulled))]
    public void OpenAndForget()
    {
        Open();
        _store.Enabled = false;
        foreach (var card in _cards)
            card.Enabled = false;
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark(Baseline = true)]
    public void CardsPulled() => Pull();

    [Benchmark]
    public void StorePulled() => Pull();

    [Benchmark]
    public void StoreAtRest() => Frame();

    private void Pull()
    {
        _list.VerticalPosition = 0.5f + 0.4f * MathF.Sin(++_frame * 0.05f);
        Frame();
    }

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
