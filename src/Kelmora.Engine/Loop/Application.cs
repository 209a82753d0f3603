using System.Globalization;

namespace Kelmora.Engine;

/// <summary>The running program as the game sees it.</summary>
public static class Application
{
    /// <summary>How the player's system writes numbers and dates; the program itself writes them the same everywhere.</summary>
    public static CultureInfo Culture { get; internal set; } = CultureInfo.CurrentCulture;

    /// <summary>True once the game has asked to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Ends the program after this frame, by the same way as closing the window: focus lost first, then quit.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>Shows the player something outside of the game's pictures and waits for the answer; set by whoever runs the program.</summary>
    public static Action<string, string>? MessageBox { get; set; }

    /// <summary>Called by whoever runs the program when a run begins.</summary>
    public static void Begin() => IsQuitting = false;
}
