using System.Globalization;

namespace Kelmora.Engine;

/// <summary>The running program: the player's culture, quitting, and message boxes.</summary>
public static class Application
{
    /// <summary>
    /// How numbers and dates are written on the player's system. The program itself writes them the same everywhere.
    /// </summary>
    public static CultureInfo Culture { get; internal set; } = CultureInfo.CurrentCulture;

    /// <summary>True once the game has asked to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>
    /// Ends the program after this frame. As when the window is closed, components first get OnFocus(false), then
    /// OnQuit.
    /// </summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>
    /// Shows the player a message in a box of the operating system, and waits until it is closed. Takes a title and a
    /// text; set by the program that runs the engine.
    /// </summary>
    public static Action<string, string>? MessageBox { get; set; }

    /// <summary>Called by the program that runs the engine, when a run of the game begins.</summary>
    public static void Begin() => IsQuitting = false;
}
