using System.IO;

namespace Kelmora.Content.Sounds;

/// <summary>Reads the text files beside the code.</summary>
internal static class TextFiles
{
    /// <summary>The lines of a file, without empty ones and comments.</summary>
    public static IEnumerable<string> Lines(string file)
    {
        using var reader = new StreamReader(typeof(TextFiles).Assembly.GetManifestResourceStream(file)!);
        while (reader.ReadLine() is { } line)
            if (!string.IsNullOrWhiteSpace(line) && line[0] != ';')
                yield return line;
    }
}
