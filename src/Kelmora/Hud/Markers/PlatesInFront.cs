using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>
/// Finds where plates and buttons cover a layer of icons, in the units of the layer's parent. Graphics that fill the screen don't
/// count, because they only dim it.
/// </summary>
internal sealed class PlatesInFront(Component layer)
{
    /// <summary>A graphic wider than this share of the screen is the background of a page, and not a plate.</summary>
    private const float WidestShare = 0.9f;

    /// <summary>The distance between an icon and the plate that it avoids.</summary>
    public const float Gap = 6;

    /// <summary>
    /// What had no room comes back after it has had room for this long. Otherwise it would flicker beside a plate that moves.
    /// </summary>
    public const double FreeSeconds = 0.25;

    private const int MostSteps = 4;

    private readonly List<Rect> _plates = [];
    private int _lastFrame = -1;

    private RectTransform Frame => (RectTransform)layer.Transform.Parent!;

    /// <summary>
    /// Has to be called in each frame with icons. Searches for plates several times a second, and at once after a frame without a
    /// call.
    /// </summary>
    public void Update()
    {
        var isNew = Clock.FrameCount - _lastFrame > 1;
        _lastFrame = Clock.FrameCount;
        if (!isNew && !Pace.IsDue(layer))
            return;
        _plates.Clear();
        for (var at = layer.Transform; at.Parent is { } above; at = above)
            for (var i = at.SiblingIndex + 1; i < above.ChildCount; i++)
                Add(above[i]);
    }

    public bool Overlap(Rect sign) => FindOverlapping(sign) is not null;

    private Rect? FindOverlapping(Rect sign)
    {
        foreach (var plate in _plates)
            if (plate.Overlaps(sign))
                return plate;
        return null;
    }

    /// <summary>The place nearest to an icon's own that no plate covers; null when there is none within a few steps.</summary>
    public Vector2? FindFreePlace(Vector2 place, float size)
    {
        var reach = new Vector2(size / 2);
        for (var i = 0; i < MostSteps; i++)
        {
            if (FindOverlapping(Rect.FromMinMax(place - reach, place + reach)) is not { } plate)
                return place;
            var (start, area, nearest) = (place, plate.Expand(size / 2 + Gap), float.MaxValue);
            foreach (var side in (ReadOnlySpan<Vector2>)[start with { X = area.XMin }, start with { X = area.XMax }, start with { Y = area.YMin },
                start with { Y = area.YMax }])
                if (Frame.Rect.Contains(side) && Vector2.DistanceSquared(side, start) is var way && way < nearest)
                    (place, nearest) = (side, way);
        }
        return null;
    }

    private void Add(Transform at)
    {
        // Icons on the map are left out, because they lie close together. The plate of a speaker counts even while it fades in
        // and takes no clicks.
        if (!at.SceneObject.IsLive || at.SceneObject.Get<UIMapItem>() is not null
            || at.SceneObject.Get<CanvasGroup>() is { IsLive: true, BlocksHits: false } && at.SceneObject.Get<UIDialogueTemplate>() is null)
            return;
        if (at is RectTransform rect
            && (at.SceneObject.Get<Graphic>() is { IsLive: true, IsHitTarget: true, Color.A: > 0 } and not UIHitSurface
                || at.SceneObject.Get<UIEntityIconItem>() is not null)
            && rect.RectIn(Frame) is var place && place.Width < WidestShare * Frame.Rect.Width)
            _plates.Add(place);
        // The children of a scrolling list are cut off by its plate, so the plate alone counts.
        if (at.SceneObject.Get<RectMask>() is { Enabled: true })
            return;
        for (var i = 0; i < at.ChildCount; i++)
            Add(at[i]);
    }
}
