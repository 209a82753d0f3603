using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// A short hint above a control, an object or a place, or below it where there is no room above. It closes after some seconds, or
/// at the next click.
/// </summary>
public sealed class UIToolAlert : Component
{
    public const float Duration = 3;

    private const float FadeSeconds = 0.3f;
    private const float Gap = 16;

    /// <summary>The distance from a place on the land, so that the hint doesn't cover it.</summary>
    private const float LandGap = 56;

    /// <summary>The further distance of a raised hint, so that it doesn't cover a sign that hangs over the place.</summary>
    private const float SignGap = 40;

    /// <summary>The distance from the edges of the screen, which is the same for all plates.</summary>
    private const float Margin = 24;

    /// <summary>Seconds in which a click doesn't close the hint, so that a double click counts as one.</summary>
    private const float LeastSeconds = 0.5f;

    public Text? Text;
    public CanvasGroup? Group;

    private double _shownSince;
    private Transform? _home;
    private Transform? _target;
    private Vector3? _land;
    private Vector2 _point;

    /// <summary>True when a person has spoken since the hint appeared, so that the speech box lies where the hint was.</summary>
    private bool _isRaised;

    private Vector2 Below => _isRaised ? default : new(0, InputState.Screen.Height / 5);

    /// <param name="isBelow">True to show the hint below an object in the world, which may move.</param>
    public void Begin(string message, Transform item, bool isBelow = false)
    {
        _target = item;
        _land = isBelow ? item.Position : null;
        Begin(message);
    }

    /// <param name="place">A place on the screen, in pixels.</param>
    public void Begin(string message, Vector2 place)
    {
        _target = null;
        _land = null;
        _point = place;
        Begin(message);
    }

    /// <summary>Shows a hint below a place on the land, so that the place stays in sight.</summary>
    /// <param name="place">A place on the land.</param>
    public void Begin(string message, Vector3 place)
    {
        _target = null;
        _land = place;
        Begin(message);
    }

    /// <summary>Hides the hint if it belongs to an item.</summary>
    public void CancelFor(Transform item)
    {
        if (ReferenceEquals(_target, item))
            SceneObject.Active = false;
    }

    protected override void OnAfterFrame()
    {
        // The hint uses real time, because the world rests behind some pages.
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
        // The hint replaces a tooltip, so that only one of them is shown.
        UIPlay.Instance?.ToolTipUI?.GetObjectNoLoad()?.ShowFor(null, null);
        Text?.Value = message;
        _isRaised = false;
        Transform.JoinPageOf(_target, ref _home);
        _shownSince = Clock.UnscaledNow;
        Group?.Alpha = 0.1f;
        SceneObject.Active = true;
        Place();
    }

    /// <summary>Places the hint in each frame, because the camera and the item may move.</summary>
    private void Place()
    {
        if (Transform is not RectTransform { Parent: RectTransform { Rect: var area } parent } bubble || GetAbove<Canvas>() is not { } canvas)
            return;
        _isRaised |= UIPlay.Instance?.IsSomebodySpeaking == true;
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
            // For a place outside the view, the hint is shown at the edge.
            local = area.Clamp(local);
            thing = new Rect(local.X, local.Y, 0, 0).Expand((_isRaised ? LandGap + SignGap : LandGap) - Gap);
        }
        var isUnder = thing.YMax + Gap + bubble.Rect.Height > area.YMax - Margin;
        // A long text near the edge is moved so that it stays on the screen.
        var reach = MathF.Max(area.Width / 2 - bubble.Rect.Width / 2 - Margin, 0);
        var anchor = (new Vector2(thing.Center.X, isUnder ? thing.YMin : thing.YMax) - area.Min) / area.Size;
        bubble.SetAnchors(anchor, anchor);
        bubble.Pivot = new(0.5f, isUnder ? 1 : 0);
        bubble.AnchoredPosition = new(Math.Clamp(thing.Center.X, area.Center.X - reach, area.Center.X + reach) - thing.Center.X, isUnder ? -Gap : Gap);
    }
}
