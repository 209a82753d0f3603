namespace Kelmora.Engine.Interface;

/// <summary>Finds what lies under a point of the screen, as it is arranged at this moment.</summary>
public static class InterfaceRay
{
    /// <summary>All graphics that take hits there, front to back, into the caller's list.</summary>
    public static void FindAll(Vector2 screen, List<InterfaceHit> results)
    {
        results.Clear();
        for (var i = Canvas.All.Count - 1; i >= 0; i--)
            Visit(Canvas.All[i], screen, results, firstOnly: false);
    }

    /// <summary>The frontmost graphic that takes hits there, or none.</summary>
    public static InterfaceHit FindFirst(Vector2 screen)
    {
        First.Clear();
        for (var i = Canvas.All.Count - 1; i >= 0 && First.Count == 0; i--)
            Visit(Canvas.All[i], screen, First, firstOnly: true);
        return First.Count > 0 ? First[0] : default;
    }

    private static readonly List<InterfaceHit> First = new(1);

    private static void Visit(Canvas canvas, Vector2 screen, List<InterfaceHit> results, bool firstOnly)
    {
        canvas.Fit();
        Visit(canvas, canvas.RectTransform, canvas.ScreenRay(screen), true, false, results, firstOnly);
    }

    /// <summary>Backwards through the order of drawing: the last child first, the object itself at the end.</summary>
    private static void Visit(Canvas canvas, Transform at, in Ray ray, bool takesHits, bool isCutOff, List<InterfaceHit> results, bool firstOnly)
    {
        if (!at.SceneObject.IsLive)
            return;
        var rect = at as RectTransform;
        if (rect?.Group is { IsLive: true } group)
            takesHits = group.BlocksHits && (takesHits || group.IgnoresGroupsAbove);
        // What no mask cuts off may still lie below one.
        var isCutOffBelow = isCutOff || rect?.Mask is { IsLive: true } && !Contains(rect, ray);
        for (var i = at.ChildCount - 1; i >= 0; i--)
        {
            Visit(canvas, at[i], ray, takesHits, isCutOffBelow, results, firstOnly);
            if (firstOnly && results.Count > 0)
                return;
        }
        if (takesHits && rect?.Graphic is { IsLive: true, IsHitTarget: true } graphic && !(isCutOff && graphic.IsMasked) && Contains(rect, ray))
            results.Add(new(graphic, canvas));
    }

    private static bool Contains(RectTransform rect, in Ray ray) => rect.TryGetLocalPoint(ray, out var local) && rect.Rect.Contains(local);
}
