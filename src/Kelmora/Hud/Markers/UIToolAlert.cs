using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A short hint over a control or a thing in the world. It goes by itself, or makes room for the next press.</summary>
public sealed class UIToolAlert : Component
{
    public const float Duration = 3;

    private const float FadeSeconds = 0.3f;
    private const float Gap = 16;

    /// <summary>From the edges of the screen, as all plates.</summary>
    private const float Margin = 24;

    private const float RestWithoutThing = 1;

    /// <summary>A double click is one press.</summary>
    private const float LeastSeconds = 0.5f;

    /// <summary>In pixels: what was pressed stays in sight.</summary>
    private const float GapOverPointer = 40;

    /// <summary>The arrow hangs from its tip.</summary>
    private const float GapUnderPointer = 12;

    public Text? Text;
    public CanvasGroup? Group;

    /// <summary>Plates lie along the upper edge at all times, so high. What is said of the world stays below them, and steps aside for others.</summary>
    public float CoveredHeight;

    /// <summary>It steps aside so often: from one row of buttons over the next.</summary>
    private const int MostSteps = 6;

    private readonly PlatesInFront plates;
    private double shownSince;
    private Transform? home;
    private Transform? target;
    private Vector2 pressed;
    private float height;

    public UIToolAlert() => plates = new(this, fromTheBack: true);

    public void Begin(string message, Transform item)
    {
        height = FindHeight(item);
        Begin(message, item, FindPlace(item, false), FindPlace(item, true));
    }

    /// <summary>Stays for as long as it is said again in every frame. Whatever else there is to say goes first.</summary>
    public void Sustain(string message, Transform item)
    {
        if (!SceneObject.Active)
            Begin(message, item);
        if (ReferenceEquals(target, item) && Text?.Value == message)
            shownSince = Clock.UnscaledNow - (Duration - FadeSeconds);
    }

    /// <summary>Over a place of the screen, or over the tall thing of the land that stands there.</summary>
    public void Begin(string message, Vector2 place)
    {
        pressed = place;
        var (above, beneath) = (place + new Vector2(0, GapOverPointer), place - new Vector2(0, GapUnderPointer));
        if (FindTallThing(place) is { } thing && CameraManager.FindMainCamera() is { } camera)
        {
            above = Vector2.Max(camera.WorldToScreen(thing.Center with { Y = thing.Max.Y }).AsVector2(), above with { X = 0 });
            beneath = Vector2.Min(camera.WorldToScreen(thing.Center with { Y = thing.Min.Y }).AsVector2(), beneath with { X = float.MaxValue });
        }
        Begin(message, null, above, beneath);
    }

    private void Begin(string message, Transform? item, Vector2? above, Vector2? beneath)
    {
        Text?.Value = message;
        target = item;
        this.JoinPageOf(item, ref home);
        PlaceAt(above, beneath);
        shownSince = Clock.UnscaledNow;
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
        // The world rests behind some pages; a hint does not.
        var time = (float)(Clock.UnscaledNow - shownSince);
        // A while after the thing itself has gone there is nothing left to say of it.
        if (target is not (null or RectTransform) && !target.IsAlive() && time < Duration - RestWithoutThing)
            shownSince = Clock.UnscaledNow - (Duration - RestWithoutThing);
        if (time is > LeastSeconds and < Duration - FadeSeconds && InputState.WentDown(MouseButton.Left))
            shownSince = Clock.UnscaledNow - (Duration - FadeSeconds);
        if (time > Duration || target is RectTransform { SceneObject.IsLive: false })
        {
            SceneObject.Active = false;
            return;
        }
        // The view may be on its way, and so may the thing.
        if (target is not RectTransform && target.IsAlive() && FindPlace(target, false) is { } place)
            PlaceAt(place, FindPlace(target, true));
        KeepInside();
        StepAside();
        Group?.Alpha = Easing.PowerOut(0, 1, 2, Scalar.Clamp01(time / FadeSeconds) * Scalar.Clamp01((Duration - time) / FadeSeconds));
    }

    /// <summary>Over the place, or beneath where there is no room above.</summary>
    private void PlaceAt(Vector2? above, Vector2? beneath)
    {
        if (Transform is not RectTransform { Parent: RectTransform { Rect: var area } parent } bubble || GetAbove<Canvas>() is not { } canvas
            || above is not { } screen || !canvas.ScreenToLocal(parent, screen, out var local))
            return;
        var top = target is RectTransform ? area.YMax - Margin : area.YMax - CoveredHeight;
        var isUnder = local.Y + Gap + bubble.Rect.Height > top && canvas.ScreenToLocal(parent, beneath ?? screen, out local);
        if (isUnder)
            local.Y = MathF.Min(local.Y, top);
        var anchor = (local - area.Min) / area.Size;
        bubble.SetAnchors(anchor, anchor);
        bubble.Pivot = new(0.5f, isUnder ? 1 : 0);
        bubble.AnchoredPosition = new(0, isUnder ? -Gap : Gap);
    }

    /// <summary>Its text may be long, and its place near the edge.</summary>
    private void KeepInside()
    {
        if (Transform is not RectTransform { Parent: RectTransform { Rect: var area } parent } bubble)
            return;
        var place = bubble.RectIn(parent);
        var shift = MathF.Max(area.XMin + Margin - place.XMin, 0) - MathF.Max(place.XMax + Margin - area.XMax, 0);
        if (shift != 0)
            bubble.AnchoredPosition += new Vector2(shift, 0);
    }

    /// <summary>Off buttons and signs that are not its own: up, or down where there is no room.</summary>
    private void StepAside()
    {
        if (Transform is not RectTransform { Parent: RectTransform { Rect: var area } parent } bubble)
            return;
        plates.Update();
        // What it is about stays in sight, too.
        Rect? own = target is RectTransform control && target.IsAlive() ? control.RectIn(parent) : null;
        var about = own?.Center ?? (target is null && GetAbove<Canvas>()?.ScreenToLocal(parent, pressed, out var spot) == true ? spot : null);
        var place = bubble.RectIn(parent);
        var start = place.Y;
        var isDown = false;
        for (var i = 0; i < MostSteps && (plates.FindOverlapping(place, about) ?? (own?.Overlaps(place) == true ? own : null)) is { } plate; i++)
        {
            var up = plate.YMax + Gap / 2;
            isDown |= up + place.Height > area.YMax - Margin;
            place = place with { Y = isDown ? plate.YMin - Gap / 2 - place.Height : up };
        }
        bubble.AnchoredPosition += new Vector2(0, place.Y - start);
    }

    /// <summary>A tower, a mast, somebody who stands there: words at the pointer would lie across it.</summary>
    private static Bounds? FindTallThing(Vector2 place)
    {
        if (InterfaceRay.FindFirst(place).Graphic is not (null or UXInteractionSurface) || CameraManager.FindMainCamera() is not { } camera)
            return null;
        Bounds? found = null;
        var (sight, end) = (camera.ScreenRay(place), float.MaxValue);
        foreach (var drawn in Renderer.All)
            if (drawn is MeshRenderer { Bounds: var box } thing && box.Size.Y > MathF.Max(box.Size.X, box.Size.Z) && thing.Hit(sight, exactly: false, out var distance) && distance < end)
                (found, end) = (box, distance);
        return found;
    }

    /// <summary>Of a thing in the world, from its foot: its hint would hide it otherwise.</summary>
    private static float FindHeight(Transform item)
    {
        if (item is RectTransform)
            return 0;
        List<MeshRenderer> parts = [];
        item.SceneObject.GetBelow(parts);
        var height = item.SceneObject.Get<MonoEntity>()?.AimHeight ?? 0;
        foreach (var part in parts)
            height = MathF.Max(height, part.Bounds.Max.Y - item.Position.Y);
        return height;
    }

    /// <summary>The middle of a control's upper or lower edge, whatever it hangs by; the top or the foot of a thing.</summary>
    private Vector2? FindPlace(Transform item, bool isUnder) => item is RectTransform { Rect: var rect } && item.SceneObject.GetAbove<Canvas>() is { } page
        ? page.WorldToScreen(item.PointToWorld(new(rect.Center.X, isUnder ? rect.YMin : rect.YMax, 0)))
        : GenericTarget.FromComponent(item).GetScreenPosition(rise: isUnder ? 0 : height)?.AsVector2() is { } top ? isUnder ? top : OverSign(top) : null;

    /// <summary>A thing may wear a sign, which is pressed as well.</summary>
    private static Vector2 OverSign(Vector2 top)
    {
        var step = new Vector2(0, InputState.Screen.Height / 36f);
        for (var i = 0; i < MostSteps && UIPlay.Instance?.EntityIcons?.GetObjectNoLoad()?.HasIconAt(top + step) == true; i++)
            top += step;
        return top;
    }
}
