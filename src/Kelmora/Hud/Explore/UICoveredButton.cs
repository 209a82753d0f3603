using Kelmora.Engine.Devices;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// Takes a second click on a button that is covered by the panel which it has opened, so that the click can close the panel. Any
/// other click takes what is seen there.
/// </summary>
public sealed class UICoveredButton : UIHitSurface
{
    private const double MostSeconds = 3;
    private const float MostPixels = 4;

    private Vector2 _place;
    private double _time;

    /// <summary>Called when the button is clicked. A finger puts the mouse away, so a second tap is never taken.</summary>
    public void Cover() => (_place, _time) = (InputState.MousePosition, Clock.UnscaledNow);

    public override bool TakesHit(Vector2 screen) => Vector2.Distance(screen, _place) < MostPixels;

    protected override void OnFrame()
    {
        if (_place == default || TakesHit(InputState.MousePosition) && Clock.UnscaledNow - _time < MostSeconds)
            return;
        _place = default;
        // What lies under a resting mouse is looked for again only after a change.
        MarkMesh();
    }
}
