/*
 * Measures what Canvas.Page.Refresh costs after different changes to a page. Setup builds a grid
 * of panels with texts and shows every prepared string once, so that the first use of a value is
 * not measured. The benchmarks then set texts or move the page and refresh; _frame makes each call
 * differ from the last. FindUnderPointer only searches the page for a hit and refreshes nothing.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Engine.Interface;

namespace Kelmora.Benchmarks;

/// <summary>
/// A page like the play view: 300 texts on panels, of which 40 are set every frame. The baseline sets them to the values that they
/// show already; the others measure a frame with a change.
/// </summary>
[MemoryDiagnoser]
public class InterfaceBenchmarks
{
    private const int Texts = 300;
    private const int Pushed = 40;

    private readonly Text[] _texts = new Text[Texts];
    private readonly string[] _values = new string[1000];
    private Canvas _canvas = null!;
    private RectTransform _page = null!;
    private int _frame;

    [GlobalSetup]
    public void Setup()
    {
        var root = RectObjects.NewRect("Canvas");
        _canvas = root.Add<Canvas>();
        Scenes.Create("Interface").Add(root);
        var page = root.AddRect("Page");
        _page = page.Rect().Fill();
        // The strings are made in advance, so that formatting them adds neither time nor memory to
        // a benchmark.
        for (var i = 0; i < _values.Length; i++)
            _values[i] = $"<b>{i}</b> units";
        for (var i = 0; i < Texts; i++)
        {
            var panel = page.AddRect<Image>("Panel");
            // Twenty panels in a row: panel 45 is in column 5 of row 2, at offset (480, 144).
            panel.RectTransform.At(Vector2.Zero, new(i % 20 * 96, i / 20 * 72), new(90, 66));
            panel.Color = Color.Black;
            _texts[i] = panel.SceneObject.AddRect<Text>("Text");
            _texts[i].Size = 22;
            _texts[i].RectTransform.Fill();
            _texts[i].Value = _values[i];
        }
        foreach (var value in _values)
        {
            _texts[0].Value = value;
            _canvas.Page.Refresh();
        }
        // Text 0 has to show its own value again, because UnchangedPage relies on text i showing
        // value i.
        _texts[0].Value = _values[0];
        _canvas.Page.Refresh();
    }

    [Benchmark(Baseline = true)]
    public void UnchangedPage()
    {
        for (var i = 0; i < Pushed; i++)
            _texts[i].Value = _values[i];
        _canvas.Page.Refresh();
    }

    [Benchmark]
    public void OneTextChanged()
    {
        // The index runs from 100 to 999 and starts over, so the number has three digits and
        // differs from the one before: frame 899 gives 999, frame 900 gives 100.
        _texts[Texts - 1].Value = _values[++_frame % 900 + 100];
        _canvas.Page.Refresh();
    }

    [Benchmark]
    public void PushedTextsChanged()
    {
        _frame++;
        // Texts 40 to 79 take consecutive values that shift by one each frame: text 40 shows 141
        // in frame 1 and 142 in frame 2.
        for (var i = Pushed; i < 2 * Pushed; i++)
            _texts[i].Value = _values[(_frame + i) % 900 + 100];
        _canvas.Page.Refresh();
    }

    [Benchmark]
    public void PageSlides()
    {
        // Pivot and position change together: frame 150 gives a pivot of 0.5 and an offset of 50.
        _page.Pivot = new(++_frame % 100 * 0.01f, 0.5f);
        _page.AnchoredPosition = new(_frame % 100, 0);
        _canvas.Page.Refresh();
    }

    [Benchmark]
    public InterfaceHit FindUnderPointer() => InterfaceRay.FindFirst(new(++_frame % 1900, 300));
}
