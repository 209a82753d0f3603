using Kelmora.Engine.Devices;

namespace Kelmora.Gui;

/// <summary>
/// Lies over a frame whose tab has just opened. The second half of a double click, which was meant for what lay there before,
/// ends here, and buys nothing; whoever moves on to a control of the tab is quick, and meant it.
/// </summary>
public sealed class UIPressGuard : UIHitSurface
{
    private const float Duration = 0.8f;

    /// <summary>In pixels.</summary>
    private const float Stillness = 20;

    public GUITabManager? Frame;

    private UIPage? page;
    private Vector2 place;

    public UIPressGuard() => IsHitTarget = false;

    protected override void OnFrame()
    {
        var active = Frame?.Active;
        if (!ReferenceEquals(page, active))
            (page, place) = (active, InputState.MousePosition);
        IsHitTarget = active is { TimeSinceActivation: < Duration } && Vector2.Distance(place, InputState.MousePosition) < Stillness;
    }
}
