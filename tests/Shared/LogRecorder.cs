namespace Kelmora.Testing;

/// <summary>
/// Records the log until it is disposed. An error that the test neither read nor expected then fails the test.
/// </summary>
public sealed class LogRecorder : IDisposable
{
    private readonly List<(LogLevel Level, string Text)> _lines = [];
    private readonly List<string> _expected = [];
    private int _seen;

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
    public IReadOnlyList<string> Errors
    {
        get
        {
            var lines = Lines;
            _seen = lines.Count;
            return [.. lines.Where(line => line.Level >= LogLevel.Error).Select(line => line.Text)];
        }
    }

    /// <summary>Announces errors with this text, which the test causes on purpose.</summary>
    public void Expect(string part) => _expected.Add(part);

    public void Clear()
    {
        lock (_lines)
            _lines.Clear();
        _seen = 0;
    }

    public void Dispose()
    {
        Log.Written -= Record;
        foreach (var (level, text) in Lines.Skip(_seen))
            if (level >= LogLevel.Error && !_expected.Exists(text.Contains))
                Assert.Fail($"An error was logged that the test does not expect: {text}");
    }

    private void Record(LogLevel level, string text)
    {
        lock (_lines)
            _lines.Add((level, text));
    }
}
