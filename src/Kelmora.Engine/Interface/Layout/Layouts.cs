namespace Kelmora.Engine.Interface;

/// <summary>
/// Updates layouts when a position or size is read, or at the latest before drawing. Widths are computed before
/// heights. Wishes are collected from the innermost object outwards, sizes are given out from the outermost inwards.
/// </summary>
public static class Layouts
{
    // The limit for layouts that keep changing each other's size, which would otherwise hang the game.
    private const int MostPassesEach = 50;

    private static readonly List<RectTransform> Waiting = [];
    private static readonly List<RectTransform> MaybeResized = [];
    private static bool _isRunning;

    /// <summary>How many layouts have been computed since the program started.</summary>
    public static int PassCount { get; private set; }

    /// <summary>Computes all layouts that are out of date.</summary>
    public static void Settle()
    {
        if ((Waiting.Count > 0 || MaybeResized.Count > 0) && !_isRunning)
            Run();
    }

    /// <summary>Has the layout above an object computed again, because the object needs another size.</summary>
    public static void MarkAbove(Transform transform)
    {
        if (_isRunning || transform is not RectTransform rect)
            return;
        if (rect.Fit is not null)
            Mark(rect);
        else if (rect.Parent is RectTransform { Layout: not null } parent)
            Mark(parent);
    }

    /// <summary>
    /// Has the layout on this object computed again, because its settings or the objects in it have changed.
    /// </summary>
    internal static void Mark(RectTransform rect)
    {
        if (rect.Layout is null && rect.Fit is null)
            return;
        // The new size may matter to the layouts above, so the computation starts with the outermost of them.
        while (rect.Parent is RectTransform parent && (parent.Layout is not null || parent.Fit is not null))
            rect = parent;
        if (rect.IsLayoutWaiting)
            return;
        rect.IsLayoutWaiting = true;
        Waiting.Add(rect);
    }

    internal static void MayHaveResized(RectTransform rect) => MaybeResized.Add(rect);

    private static void Run()
    {
        _isRunning = true;
        try
        {
            var most = (Waiting.Count + MaybeResized.Count + 1) * MostPassesEach;
            for (var pass = 0; Waiting.Count > 0 || MaybeResized.Count > 0; pass++)
            {
                if (pass > most)
                {
                    Log.Error($"Layouts around {(Waiting.Count > 0 ? Waiting : MaybeResized)[0].Name} never come to rest.");
                    break;
                }
                if (Waiting.Count > 0)
                {
                    var rect = Waiting[^1];
                    Waiting.RemoveAt(Waiting.Count - 1);
                    rect.IsLayoutWaiting = false;
                    Arrange(rect);
                }
                else
                {
                    var rect = MaybeResized[^1];
                    MaybeResized.RemoveAt(MaybeResized.Count - 1);
                    if (rect.ArrangedSize != rect.SettledRect.Size)
                        Arrange(rect);
                }
            }
        }
        finally
        {
            foreach (var rect in Waiting)
                rect.IsLayoutWaiting = false;
            Waiting.Clear();
            MaybeResized.Clear();
            _isRunning = false;
        }
    }

    private static void Arrange(RectTransform rect)
    {
        if (!rect.SceneObject.IsLive)
            return;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Measure(rect, axis);
                Arrange(rect, axis);
            }
        }
        catch (Exception error)
        {
            // The error must not reach the code that read a size, and the other layouts still have to be computed.
            Log.Exception(error, rect);
        }
    }

    private static void Measure(RectTransform rect, int axis)
    {
        if (rect.Layout is not { IsLive: true } layout)
            return;
        foreach (var child in rect)
            if (child is RectTransform { Layout: not null, SceneObject.IsLive: true } inner)
                Measure(inner, axis);
        layout.Measure(axis);
    }

    private static void Arrange(RectTransform rect, int axis)
    {
        if (rect.Fit is { IsLive: true } fit)
            fit.Resize(axis);
        if (rect.Layout is { IsLive: true } layout)
        {
            layout.Arrange(axis);
            if (axis == 1)
                PassCount++;
        }
        if (axis == 1)
            rect.ArrangedSize = rect.SettledRect.Size;
        foreach (var child in rect)
            if (child is RectTransform inner && (inner.Layout is not null || inner.Fit is not null) && inner.SceneObject.IsLive)
                Arrange(inner, axis);
    }
}
