namespace Kelmora.ScriptingV2;

/// <summary>
/// Tracks scripts that run inside the commands of other scripts. An endless chain, such as a script that starts itself,
/// is cut: all its scripts except the outermost one end.
/// </summary>
internal static class Nesting
{
    private const int MostUpdates = 64;
    private const int MostEnds = 2 * MostUpdates;

    private static int _depth;

    /// <summary>True while an endless chain is being cut, so that the running script has to end.</summary>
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
