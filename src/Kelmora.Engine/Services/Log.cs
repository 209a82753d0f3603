using System.IO;

namespace Kelmora.Engine;

/// <summary>
/// Where everything that cannot be shown to the player is reported. Say first which part speaks: "[LOAD] ...".
/// A line that comes again and again, as from a failure in every frame, is written once until it has been quiet for a
/// while. Safe from any thread.
/// </summary>
public static class Log
{
    private const int QuietMilliseconds = 2000;
    private const int MostRemembered = 16;

    private static readonly List<(string Text, long Time)> Recent = [];

    /// <summary>Off, plain messages reach only those who listen, such as a log file; warnings and errors are always seen.</summary>
    public static bool ShowsMessages { get; set; } = true;

    /// <summary>Hears every line, also the repeated ones, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>The context is the thing the line is about; its name is added.</summary>
    public static void Message(string text, object? context = null) => Write(LogLevel.Message, text, context);
    public static void Warning(string text, object? context = null) => Write(LogLevel.Warning, text, context);
    public static void Error(string text, object? context = null) => Write(LogLevel.Error, text, context);
    public static void Exception(Exception error, object? context = null) =>
        Write(LogLevel.Exception, context is null ? error.ToString() : $"{context}: {error}", null);

    private static void Write(LogLevel level, string text, object? context)
    {
        if (context is not null) text = $"{text} ({context})";
        lock (Recent)
            if ((ShowsMessages || level != LogLevel.Message) && !IsRepeated(text))
                Print(level == LogLevel.Message ? Console.Out : Console.Error, text);
        Written?.Invoke(level, text);
    }

    private static void Print(TextWriter terminal, string text)
    {
        try { terminal.WriteLine(text); }
        catch (IOException)
        {
            // What is said there may go into a file, and its disk be full.
        }
    }

    private static bool IsRepeated(string text)
    {
        var now = Environment.TickCount64;
        var index = Recent.FindIndex(line => line.Text == text);
        var isRepeated = index >= 0 && now - Recent[index].Time < QuietMilliseconds;
        if (index >= 0 || Recent.Count == MostRemembered)
            Recent.RemoveAt(Math.Max(index, 0));
        Recent.Add((text, now));
        return isRepeated;
    }
}
