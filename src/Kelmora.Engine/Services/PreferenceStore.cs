using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kelmora.Engine;

/// <summary>
/// Preferences in one folder. Small values share an index file; a long text has a file of its own, never rewritten: a
/// new text gets a new file. Replacing the index is therefore the one moment in which all changes happen.
/// </summary>
internal sealed class PreferenceStore
{
    private const string IndexName = "preferences.json";

    // Shorter than any saved game, which must outlive a damaged index.
    private const int LongestInIndex = 100;

    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        RespectNullableAnnotations = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private readonly string? _folder;
    private Dictionary<string, object> _written;

    public PreferenceStore(string? folder)
    {
        _folder = folder;
        if (folder is not null) Read(folder);
        _written = new Dictionary<string, object>(Values);
    }

    /// <summary>By key: an int, a float, a string or a <see cref="LongText"/>.</summary>
    public Dictionary<string, object> Values { get; set; } = new();

    public int OpenCommits { get; set; }

    /// <summary>None when everything stays in memory.</summary>
    public string? Folder => _folder;

    public string? GetString(string key) => Values.GetValueOrDefault(key) switch
    {
        string text => text,
        LongText text => text.Value ??= ReadText(key, text),
        _ => null,
    };

    public void SetString(string key, string value) =>
        Values[key] = value.Length > LongestInIndex ? new LongText { Value = value } : value;

    public bool Flush()
    {
        if (_folder is null || OpenCommits > 0) return true;
        var changed = ChangedKeys();
        if (changed.Count == 0) return true;
        try
        {
            Directory.CreateDirectory(_folder);
            foreach (var key in changed)
                if (Values.GetValueOrDefault(key) is LongText { File: null } text)
                    WriteText(key, text);
            WriteWhole(IndexName, JsonSerializer.SerializeToUtf8Bytes(PreferenceIndex.Of(Values), Format));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error);
            return false;
        }
        _written = new Dictionary<string, object>(Values);
        foreach (var key in changed)
            RemoveOldTexts(key, (Values.GetValueOrDefault(key) as LongText)?.File);
        return true;
    }

    private List<string> ChangedKeys()
    {
        var changed = new List<string>();
        foreach (var (key, value) in Values)
            if (!value.Equals(_written.GetValueOrDefault(key))) changed.Add(key);
        foreach (var key in _written.Keys)
            if (!Values.ContainsKey(key)) changed.Add(key);
        return changed;
    }

    private void Read(string folder)
    {
        var index = Path.Combine(folder, IndexName);
        if (!File.Exists(index))
        {
            if (Directory.Exists(folder)) FindTexts(folder);
            return;
        }
        try
        {
            Values = JsonSerializer.Deserialize<PreferenceIndex>(File.ReadAllBytes(index), Format)?.ToValues()
                ?? throw new JsonException("The index is empty.");
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            SetAside(index, error);
            FindTexts(folder);
        }
    }

    private static void SetAside(string index, Exception reason)
    {
        var aside = $"{index}.{DateTime.UtcNow.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.damaged";
        Log.Error($"The preferences cannot be read and are set aside as {aside}: {reason.Message}");
        try
        {
            // A copy: until the next flush the damage itself tells each start to look for the texts.
            File.Copy(index, aside, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Long texts survive the loss of their index: the newest file of each key is taken.</summary>
    private void FindTexts(string folder)
    {
        var files = Directory.GetFiles(folder, "*=*.txt");
        Array.Sort(files, StringComparer.Ordinal);
        foreach (var path in files)
        {
            var file = Path.GetFileName(path);
            Values[Uri.UnescapeDataString(file[..file.IndexOf('=')])] = new LongText { File = file };
        }
    }

    private string? ReadText(string key, LongText text)
    {
        try
        {
            var path = Path.Combine(_folder!, Path.GetFileName(text.File!));
            // Another copy of the program may have replaced it since the index was read.
            if (!File.Exists(path) && TextFiles(key) is [.., var newest]) return File.ReadAllText(newest);
            var bytes = File.ReadAllBytes(path);
            if (text.Sum is null || text.Sum == SumOf(bytes)) return Encoding.UTF8.GetString(bytes);
            File.Copy(path, path + ".damaged", overwrite: true);
            Log.Error($"The text kept as \"{key}\" was damaged on the disk. A copy of it is set aside.");
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The text kept as \"{key}\" cannot be read: {error.Message}");
            return null;
        }
    }

    private void WriteText(string key, LongText text)
    {
        var bytes = Encoding.UTF8.GetBytes(text.Value!);
        var file = $"{Uri.EscapeDataString(key)}={DateTime.UtcNow.Ticks:x16}.txt";
        WriteWhole(file, bytes);
        (text.File, text.Sum) = (file, SumOf(bytes));
    }

    private static string SumOf(ReadOnlySpan<byte> bytes) => Convert.ToHexString(SHA256.HashData(bytes).AsSpan(0, 8));

    private void RemoveOldTexts(string key, string? current)
    {
        try
        {
            foreach (var path in TextFiles(key))
                if (Path.GetFileName(path) != current) File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"An old text of \"{key}\" cannot be removed: {error.Message}");
        }
    }

    /// <summary>All files of one key, the oldest first.</summary>
    private string[] TextFiles(string key)
    {
        var files = Directory.GetFiles(_folder!, Uri.EscapeDataString(key) + "=*.txt");
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    /// <summary>A file of this name never holds a part of its content, whenever the program or the machine stops.</summary>
    private void WriteWhole(string file, ReadOnlySpan<byte> bytes)
    {
        var aside = Path.Combine(_folder!, IndexName + ".new");
        using (var stream = new FileStream(aside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(aside, Path.Combine(_folder!, file), overwrite: true);
    }

    /// <summary>A text in a file of its own: read when first asked for, written once.</summary>
    internal sealed class LongText
    {
        public string? Value { get; set; }
        public string? File { get; set; }

        /// <summary>Of its bytes in the file; none where nobody noted it.</summary>
        public string? Sum { get; set; }
    }
}
