namespace Kelmora.ScriptingV2;

/// <summary>
/// Scripts that run inside each other's commands. A chain without an end, such as a script that begins itself, is cut:
/// all but the outermost script end.
/// </summary>
internal static class Nesting
{
    private const int MostUpdates = 64;
    private const int MostEnds = 2 * MostUpdates;

    private static int _depth;

    /// <summary>Whether the chain is being cut and the running script is part of it.</summary>
    public static bool MustEnd { get; private set; }

    public static bool TryEnterUpdate(Execution execution)
    {
        if (_depth >= MostUpdates)
            Cut(execution);
        if (MustEnd)
            return false;

        Enter();
        return true;
    }

    public static bool TryEnterEnd(Execution execution)
    {
        if (_depth >= MostEnds)
        {
            Log.Error($"Scripts end each other without an end, the last is {execution.Routine.Name}");
            return false;
        }

        Enter();
        return true;
    }

    public static void Leave()
    {
        _depth--;
        if (_depth > 0)
            EvaluationStack.PutBack();
        if (_depth <= 1)
            MustEnd = false;
    }

    private static void Cut(Execution execution)
    {
        Log.Error($"Scripts begin each other without an end, the last is {execution.Routine.Name}");
        MustEnd = true;
    }

    private static void Enter()
    {
        if (_depth > 0)
            EvaluationStack.Keep();
        _depth++;
    }
}
