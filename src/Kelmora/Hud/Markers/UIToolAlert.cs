using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A short hint over a control or a thing in the world. It goes by itself.</summary>
public sealed class UIToolAlert : Component
{
    public const float Duration = 3;

    private const float FadeSeconds = 0.3f;

    public Text? Text;
    public CanvasGroup? Group;

    private TimedEvent show;
    private Transform? target;

    public void Begin(string message, Transform item)
    {
        Text?.Value = message;
        target = item;
        PlaceAt(item);
        show.Set();
        Group?.Alpha = 0.1f;
        SceneObject.Active = true;
    }

    /// <summary>Hints at other things stay.</summary>
    public void CancelFor(Transform item)
    {
        if (ReferenceEquals(target, item))
            SceneObject.Active = false;
    }

    protected override void OnAfterFrame()
    {
        var time = show.TimeSinceEvent;
        if (time > Duration)
        {
            SceneObject.Active = false;
            return;
        }
        Group?.Alpha = Easing.PowerOut(0, 1, 2, Scalar.Clamp01(time / FadeSeconds) * Scalar.Clamp01((Duration - time) / FadeSeconds));
    }

    private void PlaceAt(Transform item)
    {
        if (Transform is not RectTransform { Parent: RectTransform { Rect: var area } parent } bubble || GetAbove<Canvas>() is not { } canvas
            || FindPlace(item) is not { } screen || !canvas.ScreenToLocal(parent, screen, out var local))
            return;
        var place = (local - area.Min) / area.Size;
        bubble.SetAnchors(place, place);
    }

    /// <summary>The middle of a control's upper edge, whatever it hangs by.</summary>
    private static Vector2? FindPlace(Transform item) => item is RectTransform { Rect: var rect } && item.SceneObject.GetAbove<Canvas>() is { } page
        ? page.WorldToScreen(item.PointToWorld(new(rect.Center.X, rect.YMax, 0)))
        : GenericTarget.FromComponent(item).GetScreenPosition()?.AsVector2();
}
