namespace Kelmora.Engine.Interface;

/// <summary>
/// Brings layouts up to date the moment somebody reads a place or a size, at the latest before drawing.
/// Widths go first, then heights; sizes are asked from the inside out and given from the outside in.
/// </summary>
public static class Layouts
{
    // Layouts that keep pushing each other are an authoring mistake, not a reason to hang.
    private const int MostPassesEach = 50;

    private static readonly List<RectTransform> Waiting = [];
    private static readonly List<RectTransform> MaybeResized = [];
    private static bool _isRunning;

    /// <summary>How many layouts were computed since the program started.</summary>
    public static int PassCount { get; private set; }

    /// <summary>Computes what waits, if anything does.</summary>
    public static void Settle()
    {
        if ((Waiting.Count > 0 || MaybeResized.Count > 0) && !_isRunning)
            Run();
    }

    /// <summary>What the object asks for changed: the layout above it has to be computed anew.</summary>
    public static void MarkAbove(Transform transform)
    {
        if (_isRunning || transform is not RectTransform rect)
            return;
        if (rect.Fit is not null)
            Mark(rect);
        else if (rect.Parent is RectTransform { Layout: not null } parent)
            Mark(parent);
    }

    /// <summary>What a layout arranges, or how, changed.</summary>
    internal static void Mark(RectTransform rect)
    {
        if (rect.Layout is null && rect.Fit is null)
            return;
        // Its size may matter to the layouts above, so they all start from the outermost.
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
            // Whoever asked for a size is not to blame, and the other layouts are still to come.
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
