using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// Takes the clicks that are still meant for a button after the panel which it opened has covered it. They stop when the
/// mouse leaves the place of the button.
/// </summary>
public sealed class UICoveredButton : UIHitSurface
{
    // Clicks are taken for at least this long. A finger may have tapped the button while the mouse is somewhere else.
    private const double LeastSeconds = 1;

    private Rect _place;
    private double _coveredAt;

    /// <summary>Called when the button is clicked, and can still be seen.</summary>
    public void Cover(Component button)
    {
        _place = button.GetAbove<Canvas>()!.ScreenRect((RectTransform)button.Transform);
        _coveredAt = Clock.UnscaledNow;
    }

    public override bool TakesHit(Vector2 screen) => _place.Contains(screen);

    protected override void OnFrame()
    {
        if (Clock.UnscaledNow - _coveredAt > LeastSeconds && !_place.Contains(InputState.MousePosition))
            _place = default;
    }
}
