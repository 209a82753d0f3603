using System;
using System.Collections.Generic;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Kelmora.Content.Kinds;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Benchmarks;

/// <summary>
/// The turret store with 50 cards, pulled up and down. The baseline pulls the same cards without their store: that is
/// the work of the interface alone. The difference is the cost of prices, bases and purses in a frame.
/// </summary>
[MemoryDiagnoser]
public class StoreBenchmarks : BenchmarkedGame
{
    private const int Cards = 50;

    private readonly List<UITurretStoreItem> _cards = [];
    private UITurretStore _store = null!;
    private ScrollView _list = null!;
    private int _frame;

    [GlobalSetup(Targets = [nameof(StorePulled), nameof(StoreAtRest)])]
    public void Open()
    {
        Start();
        Turrets.Popgun.Type!.LevelCount = Cards;
        Game.Instance!.Play.World!.ChallengeSystem!.Statistics.MaxTurretGlobalLevel = Cards + 5;
        ViewFirstBase();
        var hud = UIPlay.Instance!;
        var buttons = new List<Button>();
        hud.SceneObject.GetBelow(buttons);
        buttons.First(button => button.SceneObject.Name == "Turrets").Click();
        Step(60);
        _store = (UITurretStore)hud.CommandUI!.GetObjectNoLoad()!.Active!;
        _store.SceneObject.GetBelow(_cards);
        _list = _store.SceneObject.GetBelow<ScrollView>()!;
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
}
