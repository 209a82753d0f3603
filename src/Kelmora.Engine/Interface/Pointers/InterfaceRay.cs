namespace Kelmora.Engine.Interface;

/// <summary>Finds the graphics at a point of the screen.</summary>
public static class InterfaceRay
{
    /// <summary>Puts all graphics that can be hit at a pixel into the caller's list, from front to back.</summary>
    public static void FindAll(Vector2 screen, List<InterfaceHit> results)
    {
        results.Clear();
        for (var i = Canvas.All.Count - 1; i >= 0; i--)
            Visit(Canvas.All[i], screen, results, firstOnly: false);
    }

    /// <summary>The frontmost graphic that can be hit at a pixel, or an empty hit.</summary>
    public static InterfaceHit FindFirst(Vector2 screen)
    {
        First.Clear();
        for (var i = Canvas.All.Count - 1; i >= 0 && First.Count == 0; i--)
            Visit(Canvas.All[i], screen, First, firstOnly: true);
        return First.Count > 0 ? First[0] : default;
    }

    /// <summary>Whether the groups on an object and above it allow the pointer to hit it.</summary>
    internal static bool TakesHits(Transform? at) =>
        at is null || (at is RectTransform rect ? TakesHits(rect, TakesHits(at.Parent)) : TakesHits(at.Parent));

    private static readonly List<InterfaceHit> First = new(1);

    private static void Visit(Canvas canvas, Vector2 screen, List<InterfaceHit> results, bool firstOnly)
    {
        canvas.Fit();
        var ray = canvas.ScreenRay(screen);
        var (takesHits, isCutOff) = Inherit(canvas.Transform.Parent, ray);
        Visit(canvas, canvas.RectTransform, screen, ray, takesHits, isCutOff, results, firstOnly);
    }

    /// <summary>Applies the groups and masks above a canvas that is inside another one.</summary>
    private static (bool TakesHits, bool IsCutOff) Inherit(Transform? at, in Ray ray)
    {
        if (at is null)
            return (true, false);
        var (takesHits, isCutOff) = Inherit(at.Parent, ray);
        if (at is not RectTransform rect)
            return (takesHits, isCutOff);
        return (TakesHits(rect, takesHits), isCutOff || IsOutsideMask(rect, ray));
    }

    private static bool TakesHits(RectTransform rect, bool above) =>
        rect.Group is { IsLive: true } group ? group.BlocksHits && (above || group.IgnoresGroupsAbove) : above;

    private static bool IsOutsideMask(RectTransform rect, in Ray ray) => rect.Mask is { IsLive: true } && !Contains(rect, ray);

    /// <summary>
    /// Visits the objects in reverse order of drawing: the last child first, and the object itself after its children.
    /// </summary>
    private static void Visit(Canvas canvas, Transform at, Vector2 screen, in Ray ray, bool takesHits, bool isCutOff, List<InterfaceHit> results,
        bool firstOnly)
    {
        if (!at.SceneObject.IsLive)
            return;
        var rect = at as RectTransform;
        if (rect?.Canvas is { IsLive: true } other && other != canvas)
            return;
        if (rect is not null)
            takesHits = TakesHits(rect, takesHits);
        // The search goes on below a mask that hides this point, because some graphics there may ignore masks.
        var isCutOffBelow = isCutOff || rect is not null && IsOutsideMask(rect, ray);
        for (var i = at.ChildCount - 1; i >= 0; i--)
        {
            Visit(canvas, at[i], screen, ray, takesHits, isCutOffBelow, results, firstOnly);
            if (firstOnly && results.Count > 0)
                return;
        }
        if (takesHits && rect?.Graphic is { IsLive: true, IsHitTarget: true } graphic && !(isCutOff && graphic.IsMasked) && Contains(rect, ray)
            && graphic.TakesHit(screen))
            results.Add(new(graphic, canvas));
    }

    private static bool Contains(RectTransform rect, in Ray ray) => rect.TryGetLocalPoint(ray, out var local) && rect.Rect.Contains(local);
}
