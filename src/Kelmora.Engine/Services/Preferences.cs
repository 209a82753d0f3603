using System.IO;

namespace Kelmora.Engine;

/// <summary>
/// The values that the program keeps between runs, by key: options, and whole saved games. Changes stay in memory until
/// <see cref="Flush"/> or a <see cref="PreferenceCommit"/> writes them to the disk. Before <see cref="Open"/>, nothing
/// is read or written.
/// </summary>
public static class Preferences
{
    private const int SharingViolation = unchecked((int)0x80070020);
    private const int LinuxWouldBlock = 11;
    private const int BsdWouldBlock = 35;

    private static PreferenceStore _store = new(null);
    private static FileStream? _claim;

    /// <summary>
    /// Reads the preferences in a folder, and writes changes there from now on. With null, everything is kept in memory
    /// only.
    /// </summary>
    public static void Open(string? folder)
    {
        Finish();
        _claim?.Dispose();
        _claim = null;
        _store = new PreferenceStore(folder);
    }

    /// <summary>Waits until all writes that were started have succeeded or failed.</summary>
    public static void Finish() => _store.Finish();

    /// <summary>
    /// Opens the program's folder among the user's data, or the folder in an environment variable, which is
    /// KELMORA_DATA for Kelmora.
    /// </summary>
    public static void OpenForUser(string program)
    {
        var folder = Environment.GetEnvironmentVariable(program.ToUpperInvariant() + "_DATA");
        Open(string.IsNullOrEmpty(folder)
            ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), program)
            : folder);
    }

    /// <summary>
    /// Reserves the opened folder for this process until it ends. Returns false when another process has it: the two
    /// would overwrite each other's changes. For a folder that can't be written to it returns true, because nothing can
    /// be lost there.
    /// </summary>
    public static bool Claim()
    {
        if (_store.Folder is not { } folder) return true;
        try
        {
            Directory.CreateDirectory(folder);
            _claim = new FileStream(Path.Combine(folder, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (IsHeldByAnother(error)) return false;
            Log.Warning($"Nothing can be kept in {folder}: {error.Message}");
            return true;
        }
    }

    // A file in use throws the same type of exception as a full, broken or read-only disk, so the error code decides.
    private static bool IsHeldByAnother(Exception error) =>
        error.HResult == (OperatingSystem.IsWindows() ? SharingViolation : OperatingSystem.IsLinux() ? LinuxWouldBlock : BsdWouldBlock);

    /// <summary>The folder of the preferences, or null while everything is kept in memory only.</summary>
    public static string? Folder => _store.Folder;

    public static IReadOnlyCollection<string> Keys => _store.Values.Keys;

    public static bool Has(string key) => _store.Values.ContainsKey(key);

    [return: NotNullIfNotNull(nameof(fallback))]
    public static string? GetString(string key, string? fallback = null) => _store.GetString(key) ?? fallback;
    public static int GetInt(string key, int fallback = 0) => _store.Values.GetValueOrDefault(key) is int value ? value : fallback;
    public static float GetFloat(string key, float fallback = 0) => _store.Values.GetValueOrDefault(key) is float value ? value : fallback;

    /// <summary>Sets a text; null deletes the key.</summary>
    public static void SetString(string key, string? value)
    {
        if (value is null) Delete(key);
        else if (_store.GetString(key) != value) _store.SetString(key, value);
    }
    public static void SetInt(string key, int value) => _store.Values[key] = value;
    public static void SetFloat(string key, float value) => _store.Values[key] = value;
    public static void Delete(string key) => _store.Values.Remove(key);

    /// <summary>
    /// Writes all changes since the last flush, together or not at all. Returns false when that fails; the reason is
    /// logged, and the next flush tries again. During a commit this does nothing, because the commit writes the
    /// changes.
    /// </summary>
    public static bool Flush() => _store.BeginFlush().Result;

    /// <summary>
    /// Like <see cref="Flush"/>, but writes on another thread. Several flushes are written in their order.
    /// </summary>
    public static Task<bool> BeginFlush() => _store.BeginFlush();

    /// <summary>
    /// Starts a group of changes. All that is set, deleted and flushed before <see cref="PreferenceCommit.Complete"/> is
    /// written to the disk together; without that call, disposing the commit undoes all of it. Don't await inside, because
    /// other code's changes would become part of the group.
    /// <code>
    /// using var commit = Preferences.Begin();
    /// Preferences.SetString("old", Preferences.GetString("new"));
    /// Preferences.SetString("new", text);
    /// return commit.Complete();
    /// </code>
    /// </summary>
    public static PreferenceCommit Begin() => new(_store);
}
