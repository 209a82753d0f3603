namespace Kelmora.Engine;

/// <summary>The running program as the game sees it.</summary>
public static class Application
{
    /// <summary>True once the game has asked to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Ends the program after this frame, by the same way as closing the window: focus lost first, then quit.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>Called by whoever runs the program when a run begins.</summary>
    public static void Begin() => IsQuitting = false;
}
