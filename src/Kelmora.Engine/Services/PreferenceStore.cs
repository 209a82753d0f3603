using System.Globalization;
using System.IO;
using System.Text;
using System.Text.Json;

namespace Kelmora.Engine;

/// <summary>
/// The preferences of one folder. Small values are kept together in an index file. Each long text has a file of its
/// own, which is never changed and can be found without the index. <see cref="PreferenceWriter"/> writes the files.
/// </summary>
internal sealed class PreferenceStore
{
    public const string IndexName = "preferences.json";

    // In characters. Every saved game is longer, and so has a file of its own that survives a damaged index.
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

    /// <summary>The values by key; each is an int, a float, a string or a <see cref="LongText"/>.</summary>
    public Dictionary<string, object> Values { get; set; } = new();

    public int OpenCommits { get; set; }

    /// <summary>The folder, or null when everything is kept in memory only.</summary>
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

    /// <summary>All files that hold a text of this key, the oldest first.</summary>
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
            // Small values are used as they are: one of them may be wrong, but no saved game depends on them. A file
            // name that doesn't fit its key is dropped. If only the file is missing, the entry stays, so that reading
            // the text reports an error.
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
            // The damaged index itself stays, so that each start looks for the text files until the next flush replaces
            // it.
            File.Copy(index, aside, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error);
        }
    }

    /// <summary>
    /// Finds the long texts by their files, without the index. Of several files with the same key, the newest counts.
    /// </summary>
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
            // Another process may have replaced the file since the index was read.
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

    /// <summary>
    /// A text with a file of its own. It is read from the file when it is first needed, and written only once.
    /// </summary>
    internal sealed class LongText
    {
        public string? Value { get; set; }
        public string? File { get; set; }

        /// <summary>The checksum of the file's bytes, or null when the index has none for it.</summary>
        public string? Sum { get; set; }
    }
}
