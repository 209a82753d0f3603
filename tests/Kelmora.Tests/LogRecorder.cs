/*
 * Subscribes to the static log event on construction and unsubscribes in Dispose. Without Dispose
 * the event would keep the recorder alive and filling. Errors go into both lists.
 */
namespace Kelmora.Tests;

/// <summary>Keeps what is logged while it lives.</summary>
public sealed class LogRecorder : IDisposable
{
    public List<(LogLevel Level, string Text)> Lines { get; } = [];

    public List<string> Errors { get; } = [];

    public LogRecorder() => Log.Written += Record;

    public void Dispose() => Log.Written -= Record;

    private void Record(LogLevel level, string text)
    {
        Lines.Add((level, text));
        if (level == LogLevel.Error)
            Errors.Add(text);
    }
}
