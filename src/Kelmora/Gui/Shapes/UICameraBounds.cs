/*
 * Converts the screen rectangles of this part and of an optional second one into fractions of the
 * camera's view, which stay as they are until UpdateBounds is called again.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Measures its rectangle, and another, within the view of the canvas's camera: 0 to 1 from the lower left.</summary>
public sealed class UICameraBounds : LayoutGroup
{
    public RectTransform? FullRT;

    private Canvas? _canvas;

    public Rect FullRect { get; private set; }
    public Rect CurrentRect { get; private set; }

    public void UpdateBounds()
    {
        if (!_canvas.IsAlive())
            return;
        CurrentRect = Measure(RectTransform);
        if (FullRT.IsAlive())
            FullRect = Measure(FullRT);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _canvas = GetAbove<Canvas>();
    }

    private Rect Measure(RectTransform rect)
    {
        var screen = _canvas!.ScreenRect(rect);
        var whole = Engine.Devices.InputState.Screen;
        // Without an active camera, the whole screen is the view. In a view from 100 to 500, a
        // part from 200 to 300 gets 0.25 as its start and 0.25 as its width.
        var view = _canvas.ActiveCamera?.PixelRect ?? whole;
        return new((screen.Min - view.Min).X / view.Width, (screen.Min - view.Min).Y / view.Height, screen.Width / view.Width, screen.Height / view.Height);
    }
}
