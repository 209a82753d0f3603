using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Opens a list of the map view. It stands taller while the list is open, and pulses while there is something new in it.</summary>
public sealed class UIMapButton : Component
{
    private const float Rise = 10;
    private const float PulseSpeed = 2;
    private const float PulseStrength = 0.8f;

    public Image? Background;
    public Sprite? BGNormal;
    public Sprite? BGSelected;
    public UITab? Tab;

    /// <summary>Seen while the list is open.</summary>
    public SceneObject? Selection;
    public Color NotifyColor = Color.White;

    private Color _backgroundColor;
    private Vector2 _corner;

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>Another list, that is. The open one stays: who presses its button again wants to read it.</summary>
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
