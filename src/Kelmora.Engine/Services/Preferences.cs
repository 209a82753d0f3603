using System.IO;

namespace Kelmora.Engine;

/// <summary>
/// What the program keeps between runs, by key: options, and whole saved games. Changes are kept in memory until
/// <see cref="Flush"/> or a <see cref="PreferenceCommit"/> writes them. Until a folder is opened nothing touches the disk.
/// </summary>
public static class Preferences
{
    private const int SharingViolation = unchecked((int)0x80070020);
    private const int LinuxWouldBlock = 11;
    private const int BsdWouldBlock = 35;

    private static PreferenceStore _store = new(null);
    private static FileStream? _claim;

    /// <summary>Reads what the folder holds, and writes there from now on. Null: keep everything in memory.</summary>
    public static void Open(string? folder)
    {
        Finish();
        _claim?.Dispose();
        _claim = null;
        _store = new PreferenceStore(folder);
    }

    /// <summary>Waits until all that was flushed is on the disk, or refused.</summary>
    public static void Finish() => _store.Finish();

    /// <summary>Opens the program's folder in the user's data, or the one that a variable names: KELMORA_DATA for Kelmora.</summary>
    public static void OpenForUser(string program)
    {
        var folder = Environment.GetEnvironmentVariable(program.ToUpperInvariant() + "_DATA");
        Open(string.IsNullOrEmpty(folder)
            ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), program)
            : folder);
    }

    /// <summary>
    /// Makes the opened folder this process's own until it ends. False when another one has it: two that write there
    /// would lose each other's changes. A folder that cannot be written to has nothing to lose.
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

    // The same exception tells of a full, a broken and a read-only disk.
    private static bool IsHeldByAnother(Exception error) =>
        error.HResult == (OperatingSystem.IsWindows() ? SharingViolation : OperatingSystem.IsLinux() ? LinuxWouldBlock : BsdWouldBlock);

    /// <summary>Where they are kept; none while everything stays in memory.</summary>
    public static string? Folder => _store.Folder;

    public static IReadOnlyCollection<string> Keys => _store.Values.Keys;

    public static bool Has(string key) => _store.Values.ContainsKey(key);

    [return: NotNullIfNotNull(nameof(fallback))]
    public static string? GetString(string key, string? fallback = null) => _store.GetString(key) ?? fallback;
    public static int GetInt(string key, int fallback = 0) => _store.Values.GetValueOrDefault(key) is int value ? value : fallback;
    public static float GetFloat(string key, float fallback = 0) => _store.Values.GetValueOrDefault(key) is float value ? value : fallback;

    /// <summary>Null deletes the key.</summary>
    public static void SetString(string key, string? value)
    {
        if (value is null) Delete(key);
        else if (_store.GetString(key) != value) _store.SetString(key, value);
    }
    public static void SetInt(string key, int value) => _store.Values[key] = value;
    public static void SetFloat(string key, float value) => _store.Values[key] = value;
    public static void Delete(string key) => _store.Values.Remove(key);

    /// <summary>
    /// Writes every change since the last time, all or none. False, with the reason in the log, when the disk refuses;
    /// the changes then wait for the next flush. Within a commit the writing is left to the commit.
    /// </summary>
    public static bool Flush() => _store.BeginFlush().Result;

    /// <summary>As <see cref="Flush"/>, on another thread: nobody waits for the disk. What is flushed first is on the disk first.</summary>
    public static Task<bool> BeginFlush() => _store.BeginFlush();

    /// <summary>
    /// Several changes as one. All that is set, deleted and flushed before <see cref="PreferenceCommit.Complete"/> reaches
    /// the disk together; left without completing, it is all undone. Do not wait for anything within.
    ///
    ///     using var commit = Preferences.Begin();
    ///     Preferences.SetString("old", Preferences.GetString("new"));
    ///     Preferences.SetString("new", text);
    ///     return commit.Complete();
    /// </summary>
    public static PreferenceCommit Begin() => new(_store);
}
