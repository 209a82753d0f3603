using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// A short hint over a control, a thing or a place, or under it where there is no room above. It goes by itself, or makes room for the next
/// press.
/// </summary>
public sealed class UIToolAlert : Component
{
    public const float Duration = 3;

    private const float FadeSeconds = 0.3f;
    private const float Gap = 16;

    /// <summary>The distance from a place in the land, so that what was pressed there stays in sight.</summary>
    private const float LandGap = 56;

    /// <summary>The distance from the edges of the screen, as all plates have it.</summary>
    private const float Margin = 24;

    /// <summary>Seconds in which a press does not close it yet: a double click is one press.</summary>
    private const float LeastSeconds = 0.5f;

    public Text? Text;
    public CanvasGroup? Group;

    private double _shownSince;
    private Transform? _home;
    private Transform? _target;
    private Vector3? _land;
    private Vector2 _point;

    private static Vector2 Below => new(0, InputState.Screen.Height / 5);

    /// <param name="isBelow">The hint lies below the thing, which may move and stays in sight.</param>
    public void Begin(string message, Transform item, bool isBelow = false)
    {
        _target = item;
        _land = isBelow ? item.Position : null;
        Begin(message);
    }

    /// <param name="place">On the screen.</param>
    public void Begin(string message, Vector2 place)
    {
        _target = null;
        _land = null;
        _point = place;
        Begin(message);
    }

    /// <summary>Below the place: what is to be pressed there stays in sight.</summary>
    /// <param name="place">In the land.</param>
    public void Begin(string message, Vector3 place)
    {
        _target = null;
        _land = place;
        Begin(message);
    }

    /// <summary>Hints at other things stay.</summary>
    public void CancelFor(Transform item)
    {
        if (ReferenceEquals(_target, item))
            SceneObject.Active = false;
    }

    protected override void OnAfterFrame()
    {
        // The world rests behind some pages; a hint does not.
        var time = (float)(Clock.UnscaledNow - _shownSince);
        if (time is > LeastSeconds and < Duration - FadeSeconds
            && (InputState.WentDown(MouseButton.Left) || InputState.Touches is [.., { Phase: TouchPhase.Began }]))
            _shownSince = Clock.UnscaledNow - (Duration - FadeSeconds);
        if (time > Duration || _target is RectTransform { SceneObject.IsLive: false })
        {
            SceneObject.Active = false;
            return;
        }
        Place();
        Group?.Alpha = Easing.PowerOut(0, 1, 2, Scalar.Clamp01(time / FadeSeconds) * Scalar.Clamp01((Duration - time) / FadeSeconds));
    }

    private void Begin(string message)
    {
        // One hint at a time: it takes the place of what a card says.
        UIPlay.Instance?.ToolTipUI?.GetObjectNoLoad()?.ShowFor(null, null);
        Text?.Value = message;
        Transform.JoinPageOf(_target, ref _home);
        _shownSince = Clock.UnscaledNow;
        Group?.Alpha = 0.1f;
        SceneObject.Active = true;
        Place();
    }

    /// <summary>Puts it beside what it is about, in every frame: the view may be on its way, and so may the thing.</summary>
    private void Place()
    {
        if (Transform is not RectTransform { Parent: RectTransform { Rect: var area } parent } bubble || GetAbove<Canvas>() is not { } canvas)
            return;
        Rect thing;
        if (_target is RectTransform control)
            thing = control.RectIn(parent);
        else
        {
            if (_target.IsAlive() && GenericTarget.FromComponent(_target).GetScreenPosition()?.AsVector2() is { } seen)
                _point = _land is null ? seen : seen - Below;
            else if (_land is { } place && CameraManager.FindMainCamera()?.WorldToScreen(place) is { Z: > 0 } ahead)
                _point = ahead.AsVector2() - Below;
            if (!canvas.ScreenToLocal(parent, _point, out var local))
                return;
            // What lies out of view is told of at the edge.
            local = area.Clamp(local);
            thing = new Rect(local.X, local.Y, 0, 0).Expand(LandGap - Gap);
        }
        var isUnder = thing.YMax + Gap + bubble.Rect.Height > area.YMax - Margin;
        // Its text may be long, and its place near the edge.
        var reach = MathF.Max(area.Width / 2 - bubble.Rect.Width / 2 - Margin, 0);
        var anchor = (new Vector2(thing.Center.X, isUnder ? thing.YMin : thing.YMax) - area.Min) / area.Size;
        bubble.SetAnchors(anchor, anchor);
        bubble.Pivot = new(0.5f, isUnder ? 1 : 0);
        bubble.AnchoredPosition = new(Math.Clamp(thing.Center.X, area.Center.X - reach, area.Center.X + reach) - thing.Center.X, isUnder ? -Gap : Gap);
    }
}
