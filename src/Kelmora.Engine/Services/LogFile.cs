using System.IO;

namespace Kelmora.Engine;

/// <summary>Writes the log of this run to a file, and keeps the file of the last run beside it.</summary>
public sealed class LogFile : IDisposable
{
    private const string Name = "log.txt";
    private const string LastName = "log-before.txt";

    // Limits the file's size, so that an error in every frame can't fill the disk.
    private const long MostBytes = 4 << 20;

    private readonly StreamWriter _writer;

    private LogFile(StreamWriter writer)
    {
        _writer = writer;
        Log.Written += Write;
    }

    /// <summary>
    /// Starts the log file in a folder. Returns null, and logs a warning, when the folder can't be written to.
    /// </summary>
    public static LogFile? Open(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, Name);
            if (File.Exists(path)) File.Move(path, Path.Combine(folder, LastName), overwrite: true);
            return new LogFile(new StreamWriter(path) { AutoFlush = true });
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The log is not kept in a file: {error.Message}");
            return null;
        }
    }

    public void Dispose()
    {
        Log.Written -= Write;
        lock (_writer)
        {
            try { _writer.Dispose(); }
            catch (IOException)
            {
                // The disk is full, and has already refused the text that is still in the buffer.
            }
        }
    }

    private void Write(LogLevel level, string text)
    {
        lock (_writer)
        {
            if (!_writer.BaseStream.CanWrite || _writer.BaseStream.Length > MostBytes) return;
            try { _writer.WriteLine($"{DateTime.UtcNow:HH:mm:ss.fff} {level}: {text}"); }
            catch (IOException)
            {
                // The disk is full, so this error can't be logged either.
            }
        }
    }
}
