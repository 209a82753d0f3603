namespace Kelmora.Engine;

/// <summary>Where everything that cannot be shown to the player is reported. Safe from any thread.</summary>
public static class Log
{
    private static readonly object Gate = new();

    /// <summary>Hears every line, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    public static void Message(string text) => Write(LogLevel.Message, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);
    public static void Exception(Exception error) => Write(LogLevel.Exception, error.ToString());

    private static void Write(LogLevel level, string text)
    {
        lock (Gate)
            (level == LogLevel.Message ? Console.Out : Console.Error).WriteLine(text);
        Written?.Invoke(level, text);
    }
}
