/*
 * Applies the layout that suits the screen's shape on creation, and again whenever the game
 * reports a new resolution, until the component is destroyed.
 */
using Kelmora.Engine.Devices;

namespace Kelmora.Gui;

/// <summary>Arranges its parts as "Landscape" on wide screens and as "Portrait" on tall and square ones.</summary>
public sealed class UILayoutOrientation : UILayoutCapture
{
    private LayoutCapture? _currentCapture;
    private Game? _game;

    protected override void OnCreate()
    {
        _game = Game.Instance;
        if (_game is not null)
            _game.OnResolutionChanged += Arrange;
        Arrange(new Int2(InputState.ScreenWidth, InputState.ScreenHeight));
    }

    protected override void OnDestroy()
    {
        if (_game is not null)
            _game.OnResolutionChanged -= Arrange;
    }

    private void Arrange(Int2 size)
    {
        var capture = GetLayout(size.Y < size.X ? "Landscape" : "Portrait");
        // A missing layout changes nothing. One that is already in place is not applied again, so
        // parts moved since then stay where they are.
        if (capture is null || capture == _currentCapture)
            return;
        Apply(capture, 1);
        _currentCapture = capture;
    }
}
