using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Tests.Gui;

namespace Kelmora.Benchmarks;

/// <summary>
/// A store page of 100 rows that are bound to the items on sale. The baseline is the least work that notices a new price: a loop
/// that compares them all.
/// </summary>
[MemoryDiagnoser]
public class ScreenBenchmarks
{
    private readonly double[] _prices = new double[BoundPage.Rows];
    private BoundPage _page = null!;

    [GlobalSetup]
    public void Setup()
    {
        _page = new BoundPage(Scenes.Create("Store"));
        for (var i = 0; i < _prices.Length; i++)
            _prices[i] = _page.Wares[i].Price;
        // All prices are shown once first, so that their letters are drawn already.
        for (var i = 0; i < 1000; i++)
            OnePriceChanged();
    }

    [Benchmark(Baseline = true)]
    public int PlainLoop()
    {
        var changed = 0;
        for (var i = 0; i < _prices.Length; i++)
            if (_prices[i] != _page.Wares[i].Price)
                changed++;
        return changed;
    }

    [Benchmark]
    public void NothingNew() => _page.Fill();

    [Benchmark]
    public void OnePriceChanged()
    {
        _page.Wares[3].Price = 100 + (_page.Wares[3].Price + 1) % 900;
        _page.Fill();
    }

    [Benchmark]
    public void ClosedAndOpenedAgain()
    {
        _page.Page.NavigateBack();
        _page.Fill();
        _page.Page.NavigateToSelf();
        _page.Fill();
    }
}
