using System.IO;
using System.Text;
using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// Writes the preferences to their folder on another thread, one state after the other. Each changed long text gets a
/// new file, so all changes of a state take effect in the one moment when the index is replaced.
/// </summary>
internal sealed class PreferenceWriter(string folder, Dictionary<string, object> written)
{
    private const int MostTries = 20;
    private const int MillisecondsBetweenTries = 50;

    private Dictionary<string, object> _written = written;
    private Dictionary<string, object> _latest = written;
    private Task<bool> _last = Task.FromResult(true);

    /// <summary>
    /// Starts to write the present values, after all writes that were started before. The result is false when the disk
    /// refuses them.
    /// </summary>
    public Task<bool> Begin(Dictionary<string, object> values)
    {
        // After a failed write, the values are written again even if none has changed since.
        if (_last is { IsCompleted: true, Result: false } || ChangedKeys(_latest, values).Count > 0)
        {
            var state = _latest = new Dictionary<string, object>(values);
            _last = _last.ContinueWith(_ => Write(state), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
        }
        return _last;
    }

    public void Finish() => _last.Wait();

    private bool Write(Dictionary<string, object> values)
    {
        var changed = ChangedKeys(_written, values);
        if (changed.Count == 0) return true;
        try
        {
            Directory.CreateDirectory(folder);
            foreach (var (key, value) in values)
                if (value is PreferenceStore.LongText { Value: not null } text && !IsKept(text))
                    WriteText(key, text);
            WriteWhole(PreferenceStore.IndexName, PreferenceIndex.Of(values).ToBytes());
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
        _written = values;
        foreach (var key in changed)
            RemoveOldTexts(key, (values.GetValueOrDefault(key) as PreferenceStore.LongText)?.File);
        return true;
    }

    private static List<string> ChangedKeys(Dictionary<string, object> before, Dictionary<string, object> values)
    {
        var changed = new List<string>();
        foreach (var (key, value) in values)
            if (!value.Equals(before.GetValueOrDefault(key))) changed.Add(key);
        foreach (var key in before.Keys)
            if (!values.ContainsKey(key)) changed.Add(key);
        return changed;
    }

    /// <summary>
    /// True when the text's file still exists. The player may have emptied the folder while the program runs.
    /// </summary>
    private bool IsKept(PreferenceStore.LongText text) => text.File is { } file && File.Exists(Path.Combine(folder, Path.GetFileName(file)));

    private void WriteText(string key, PreferenceStore.LongText text)
    {
        var bytes = Encoding.UTF8.GetBytes(text.Value!);
        var file = $"{Uri.EscapeDataString(key)}={DateTime.UtcNow.Ticks:x16}.txt";
        WriteWhole(file, bytes);
        text.File = file;
        text.Sum = PreferenceIndex.SumOf(bytes);
    }

    private void RemoveOldTexts(string key, string? current)
    {
        try
        {
            foreach (var path in PreferenceStore.TextFiles(folder, key))
                if (Path.GetFileName(path) != current) File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"An old text of \"{key}\" cannot be removed: {error.Message}");
        }
    }

    /// <summary>
    /// Writes a file so that it is either complete or unchanged, even if the program or the machine stops meanwhile.
    /// </summary>
    private void WriteWhole(string file, ReadOnlySpan<byte> bytes)
    {
        var aside = Path.Combine(folder, PreferenceStore.IndexName + ".new");
        using (var stream = new FileStream(aside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        for (var tries = 1; ; tries++)
            try
            {
                File.Move(aside, Path.Combine(folder, file), overwrite: true);
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && tries < MostTries)
            {
                // On Windows a file can't be replaced while a virus scanner or a backup reads it.
                Thread.Sleep(MillisecondsBetweenTries);
            }
    }
}
