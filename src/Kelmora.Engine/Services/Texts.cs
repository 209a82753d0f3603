using System.IO;

namespace Kelmora.Engine;

/// <summary>
/// Texts of the authored world by name ("en/lore/harbour"), without their ".txt". Only what was added can be found:
/// a name is looked up, never made into a path.
/// </summary>
public static class Texts
{
    private const string Ending = ".txt";
    private static readonly Dictionary<string, Func<Stream>> Sources = new();

    /// <summary>Adds every file in and below a folder. Of two texts with one name the one added last is found.</summary>
    public static void AddFolder(string folder)
    {
        foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            Add(Path.GetRelativePath(folder, path), () => File.OpenRead(path));
    }

    /// <summary>Adds one text that was put together in code.</summary>
    public static void Add(string name, string text) =>
        Add(name, () => new MemoryStream(System.Text.Encoding.UTF8.GetBytes(text)));

    public static void Clear() => Sources.Clear();

    /// <summary>The text of that name, or null when there is none.</summary>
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
