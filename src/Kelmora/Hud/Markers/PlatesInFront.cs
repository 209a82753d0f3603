using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// Where plates and buttons lie over a layer of signs, in the layer's own units. What fills the screen only dims it, and does not count.
/// </summary>
internal sealed class PlatesInFront(Component layer)
{
    private readonly List<Rect> plates = [];

    /// <summary>Looks again now and then.</summary>
    public void Update()
    {
        if (plates.Count > 0 && !Pace.IsDue(layer))
            return;
        plates.Clear();
        for (var at = layer.Transform; at.Parent is { } above; at = above)
            for (var i = at.SiblingIndex + 1; i < above.ChildCount; i++)
                Add(above[i]);
    }

    public bool Overlap(Rect sign)
    {
        foreach (var plate in plates)
            if (plate.Overlaps(sign))
                return true;
        return false;
    }

    public bool Cover(Vector2 place)
    {
        foreach (var plate in plates)
            if (plate.Contains(place))
                return true;
        return false;
    }

    private void Add(Transform at)
    {
        if (!at.SceneObject.IsLive || at.SceneObject.Get<CanvasGroup>() is { IsLive: true, BlocksHits: false })
            return;
        if (at is RectTransform rect && at.SceneObject.Get<Graphic>() is { IsLive: true, IsHitTarget: true, Color.A: > 0 } and not UIHitSurface
            && rect.RectIn(layer.Transform) is var place && place.Width < ((RectTransform)layer.Transform).Rect.Width)
            plates.Add(place);
        // What scrolls is cut off by the plate that it lies on.
        if (at.SceneObject.Get<RectMask>() is not null)
            return;
        for (var i = 0; i < at.ChildCount; i++)
            Add(at[i]);
    }
}
