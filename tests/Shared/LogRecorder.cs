namespace Kelmora.Testing;

/// <summary>Keeps what is logged while it lives.</summary>
public sealed class LogRecorder : IDisposable
{
    private readonly List<(LogLevel Level, string Text)> _lines = [];

    public LogRecorder() => Log.Written += Record;

    public IReadOnlyList<(LogLevel Level, string Text)> Lines
    {
        get
        {
            lock (_lines)
                return _lines.ToArray();
        }
    }

    /// <summary>The texts of all errors and exceptions.</summary>
    public IReadOnlyList<string> Errors => [.. Lines.Where(line => line.Level >= LogLevel.Error).Select(line => line.Text)];

    public void Clear()
    {
        lock (_lines)
            _lines.Clear();
    }

    public void Dispose() => Log.Written -= Record;

    private void Record(LogLevel level, string text)
    {
        lock (_lines)
            _lines.Add((level, text));
    }
}
