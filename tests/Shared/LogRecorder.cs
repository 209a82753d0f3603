namespace Kelmora.Testing;

/// <summary>Keeps what is logged while it lives.</summary>
public sealed class LogRecorder : IDisposable
{
    public LogRecorder() => Log.Written += Write;

    public List<(LogLevel Level, string Text)> Lines { get; } = [];

    /// <summary>The errors and exceptions among the lines.</summary>
    public IEnumerable<string> Failures
    {
        get
        {
            lock (Lines) return Lines.FindAll(line => line.Level >= LogLevel.Error).ConvertAll(line => line.Text);
        }
    }

    public void Dispose() => Log.Written -= Write;

    private void Write(LogLevel level, string text)
    {
        lock (Lines) Lines.Add((level, text));
    }
}
