using System.Globalization;
using System.IO;
using System.Text;
using System.Text.Json;

namespace Kelmora.Engine;

/// <summary>
/// Preferences in one folder. Small values share an index file; a long text has a file of its own, never rewritten, and
/// found again when the index is lost. <see cref="PreferenceWriter"/> keeps them.
/// </summary>
internal sealed class PreferenceStore
{
    public const string IndexName = "preferences.json";

    // Shorter than any saved game, which must outlive a damaged index.
    private const int LongestInIndex = 100;

    private readonly string? _folder;
    private readonly PreferenceWriter? _writer;

    public PreferenceStore(string? folder)
    {
        _folder = folder;
        if (folder is null) return;
        Read(folder);
        _writer = new PreferenceWriter(folder, new Dictionary<string, object>(Values));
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

    public Task<bool> BeginFlush() => _writer is null || OpenCommits > 0 ? Task.FromResult(true) : _writer.Begin(Values);

    public void Finish() => _writer?.Finish();

    /// <summary>All files of one key, the oldest first.</summary>
    public static string[] TextFiles(string folder, string key)
    {
        var files = Directory.GetFiles(folder, Uri.EscapeDataString(key) + "=*.txt");
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    private void Read(string folder)
    {
        var path = Path.Combine(folder, IndexName);
        if (!File.Exists(path))
        {
            if (Directory.Exists(folder)) FindTexts(folder);
            return;
        }
        try
        {
            var index = PreferenceIndex.Read(File.ReadAllBytes(path));
            Values = index.ToValues();
            if (index.IsWhole() || index.Whole is null && KnowsAllTexts(folder)) return;
            SetAside(path, "Something in them is not as it was written.");
            // What is small is taken as it is: one of these values may be wrong, but no saved game hangs on it.
            // A text whose file is gone as well stays known, as one that cannot be read.
            foreach (var (key, file) in index.Files)
                if (!IsFileOf(key, file)) Values.Remove(key);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            SetAside(path, error.Message);
        }
        FindTexts(folder);
    }

    private bool KnowsAllTexts(string folder)
    {
        foreach (var path in Directory.GetFiles(folder, "*=*.txt"))
            if (Values.GetValueOrDefault(KeyOf(path)) is not LongText) return false;
        return true;
    }

    private static void SetAside(string index, string reason)
    {
        var aside = $"{index}.{DateTime.UtcNow.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.damaged";
        Log.Error($"The preferences cannot be read and are set aside as {aside}: {reason}");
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

    /// <summary>Finds long texts by their files, so that they survive the loss of their index: the newest file of each key is taken.</summary>
    private void FindTexts(string folder)
    {
        var files = Directory.GetFiles(folder, "*=*.txt");
        Array.Sort(files, StringComparer.Ordinal);
        foreach (var path in files)
            Values[KeyOf(path)] = new LongText { File = Path.GetFileName(path) };
    }

    private static bool IsFileOf(string key, string? file) => file?.StartsWith(Uri.EscapeDataString(key) + "=", StringComparison.Ordinal) == true;

    private static string KeyOf(string path)
    {
        var file = Path.GetFileName(path);
        return Uri.UnescapeDataString(file[..file.IndexOf('=')]);
    }

    private string? ReadText(string key, LongText text)
    {
        try
        {
            var path = Path.Combine(_folder!, Path.GetFileName(text.File!));
            // Another copy of the program may have replaced it since the index was read.
            if (!File.Exists(path) && TextFiles(_folder!, key) is [.., var newest]) return File.ReadAllText(newest);
            var bytes = File.ReadAllBytes(path);
            if (text.Sum is null || text.Sum == PreferenceIndex.SumOf(bytes)) return Encoding.UTF8.GetString(bytes);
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

    /// <summary>A text in a file of its own: read when first asked for, written once.</summary>
    internal sealed class LongText
    {
        public string? Value { get; set; }
        public string? File { get; set; }

        /// <summary>The checksum of its bytes in the file; none where nobody noted it.</summary>
        public string? Sum { get; set; }
    }
}
