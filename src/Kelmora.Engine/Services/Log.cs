namespace Kelmora.Engine;

/// <summary>
/// Where everything that cannot be shown to the player is reported. Say first which part speaks: "[LOAD] ...".
/// Safe from any thread.
/// </summary>
public static class Log
{
    private static readonly object Gate = new();
    private static string _lastLine = "";
    private static int _repeats;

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
        lock (Gate)
        {
            if (text == _lastLine) _repeats++;
            else
            {
                if (_repeats > 0) Console.Out.WriteLine($"(repeated {_repeats} times)");
                (level == LogLevel.Message ? Console.Out : Console.Error).WriteLine(text);
                (_lastLine, _repeats) = (text, 0);
            }
        }
        Written?.Invoke(level, text);
    }
}
