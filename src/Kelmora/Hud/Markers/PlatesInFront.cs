using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>
/// Where plates and buttons lie over a layer of signs, in the units of what the layer lies in. What fills the screen only dims it, and does
/// not count.
/// </summary>
internal sealed class PlatesInFront(Component layer)
{
    /// <summary>Wider than this share of the screen it is the ground of a page, and no plate.</summary>
    private const float WidestShare = 0.9f;

    /// <summary>The distance between signs and what they step aside for.</summary>
    public const float Gap = 6;

    private const int MostSteps = 4;

    private readonly List<Rect> _plates = [];
    private int _lastFrame = -1;

    private RectTransform Frame => (RectTransform)layer.Transform.Parent!;

    /// <summary>To be called in each frame in which there are signs: looks again now and then, and at once after a pause.</summary>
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

    /// <summary>The nearest one for a sign, also where plates lie side by side. None in the chinks between them.</summary>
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
        // Signs on the map lie close together: a name would find no place near its own. Presses pass through somebody who begins to speak, words don't.
        if (!at.SceneObject.IsLive || at.SceneObject.Get<UIMapItem>() is not null
            || at.SceneObject.Get<CanvasGroup>() is { IsLive: true, BlocksHits: false } && at.SceneObject.Get<UIDialogueTemplate>() is null)
            return;
        if (at is RectTransform rect
            && (at.SceneObject.Get<Graphic>() is { IsLive: true, IsHitTarget: true, Color.A: > 0 } and not UIHitSurface
                || at.SceneObject.Get<UIEntityIconItem>() is not null)
            && rect.RectIn(Frame) is var place && place.Width < WidestShare * Frame.Rect.Width)
            _plates.Add(place);
        // What scrolls is cut off by the plate that it lies on.
        if (at.SceneObject.Get<RectMask>() is { Enabled: true })
            return;
        for (var i = 0; i < at.ChildCount; i++)
            Add(at[i]);
    }
}
