using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>
/// The button of a tab in the map view. It is taller while the tab is open, and pulses while the tab has something new.
/// </summary>
public sealed class UIMapButton : Component
{
    private const float Rise = 10;
    private const float PulseSpeed = 2;
    private const float PulseStrength = 0.8f;

    public Image? Background;
    public Sprite? BGNormal;
    public Sprite? BGSelected;
    public UITab? Tab;

    /// <summary>Shown while the tab is open.</summary>
    public SceneObject? Selection;
    public Color NotifyColor = Color.White;

    private Color _backgroundColor;
    private Vector2 _corner;

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>Opens the tab. A click on the button of the open tab has no effect.</summary>
    public void ToggleButton()
    {
        if (Tab is { IsActive: false })
            Tab.NavigateToSelf();
    }

    protected override void OnCreate()
    {
        _backgroundColor = Background?.Color ?? Color.White;
        _corner = Rect.OffsetMax;
        if (Tab is null)
            return;
        Tab.OnActivate += Show;
        Show(Tab.IsActive);
    }

    protected override void OnDestroy()
    {
        if (Tab is not null)
            Tab.OnActivate -= Show;
    }

    protected override void OnFrame()
    {
        if (Background is null)
            return;
        var colour = _backgroundColor;
        if (Tab is { IsActive: false } && Tab.GetHasNotifications())
        {
            var wave = MathF.Sin(PulseSpeed * Clock.Time);
            colour = Color.Lerp(colour, NotifyColor, Scalar.Clamp01(PulseStrength * (1 - wave * wave * wave * wave)));
        }
        Background.Color = colour;
    }

    private void Show(bool isOpen)
    {
        if (Background is not null && (isOpen ? BGSelected : BGNormal) is { } face)
            Background.Sprite = face;
        Selection?.Active = isOpen;
        Rect.OffsetMax = _corner + (isOpen ? new Vector2(0, Rise) : default);
    }
}
