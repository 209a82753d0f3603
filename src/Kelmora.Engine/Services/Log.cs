using System.IO;

namespace Kelmora.Engine;

/// <summary>
/// The log of the program, for everything that can't be shown to the player. Start each line with the part of the
/// program that writes it, such as "[LOAD]". A line that is repeated, for example by an error in every frame, is
/// printed only once until it has stopped for two seconds. Can be used from any thread.
/// </summary>
public static class Log
{
    private const int QuietMilliseconds = 2000;
    private const int MostRemembered = 16;

    private static readonly List<(string Text, long Time)> Recent = [];

    /// <summary>
    /// False to keep plain messages off the terminal. <see cref="Written"/> still gets them, and warnings and errors
    /// are always printed.
    /// </summary>
    public static bool ShowsMessages { get; set; } = true;

    /// <summary>Raised for every line, including repeated ones, on the thread that writes it.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>
    /// Logs a message. The name of the context, the object that the message is about, is added to the text.
    /// </summary>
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
            // The terminal's output may go to a file on a disk that is full.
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
