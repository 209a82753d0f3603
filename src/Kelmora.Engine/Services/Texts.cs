using System.IO;

namespace Kelmora.Engine;

/// <summary>
/// The text files of the game's content, by names such as "en/lore/harbour", without the ending ".txt". Only files that
/// were added can be read: a name is never used as a path.
/// </summary>
public static class Texts
{
    private const string Ending = ".txt";
    private static readonly Dictionary<string, Func<Stream>> Sources = new();

    /// <summary>
    /// Adds every file in a folder and below. Where two texts have the same name, the one added last counts.
    /// </summary>
    public static void AddFolder(string folder)
    {
        foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            Add(Path.GetRelativePath(folder, path), () => File.OpenRead(path));
    }

    /// <summary>Adds a text that was made in code.</summary>
    public static void Add(string name, string text) =>
        Add(name, () => new MemoryStream(System.Text.Encoding.UTF8.GetBytes(text)));

    public static void Clear() => Sources.Clear();

    /// <summary>The text with this name, or null when there is none.</summary>
    public static string? Find(string name)
    {
        if (!Sources.TryGetValue(name, out var open)) return null;
        try
        {
            using var reader = new StreamReader(open());
            return reader.ReadToEnd();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error);
            return null;
        }
    }

    private static void Add(string name, Func<Stream> open)
    {
        name = name.Replace('\\', '/');
        Sources[name.EndsWith(Ending, StringComparison.Ordinal) ? name[..^Ending.Length] : name] = open;
    }
}
