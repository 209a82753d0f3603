/*
 * Supplies a face for characters that a Font lacks. Find asks the system's font manager first, and
 * only if that names nothing does it go through the font files in order of rank until one has the
 * character. The list of files is made once, at the first such search, and opened faces are kept
 * for the life of the program. Font caches the answers per character, so this code caches only
 * files and faces.
 */
using System.Globalization;
using System.IO;
using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Finds a font on the player's system that contains a character. If the system can't name one, its font folders are
/// searched, starting with sans-serif fonts for Chinese, Japanese and Korean.
/// </summary>
internal static class SystemFonts
{
    private static readonly string[] Folders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts",
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
    ];

    /// <summary>
    /// Holds two kinds of keys: family name with weight for fonts that the system named, and the
    /// file path for those found in folders.
    /// </summary>
    private static readonly Dictionary<string, FontFace> Faces = [];
    private static List<(string Path, int Rank)>? _files;

    public static FontFace? Find(int codepoint, bool bold)
    {
        // Some characters look different in Chinese and Japanese, so the player's language matters.
        var language = CultureInfo.CurrentUICulture.Name;
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        // Many characters lead to the same font, so the name with its weight lets them share one
        // FontFace and its measured advances.
        if (SKFontManager.Default.MatchCharacter("sans-serif", style, [language], codepoint) is { } match)
            return Face($"{match.FamilyName} {match.FontWeight}", match);

        // Boldness plays no part here; the rank alone sets the order. Files that lack the
        // character stay in Faces, so a later search needn't load them again.
        foreach (var (path, _) in _files ??= FindFiles())
            if (Open(path, language) is { } face && face.GlyphOf(codepoint) != 0)
                return face;
        return null;
    }

    private static FontFace Face(string name, SKTypeface typeface)
    {
        if (!Faces.TryGetValue(name, out var face))
            Faces.Add(name, face = new FontFace(typeface));
        return face;
    }

    private static FontFace? Open(string path, string language)
    {
        if (Faces.TryGetValue(path, out var known))
            return known;
        // A font collection contains a font for each region, which can be recognised by the end of its name.
        var region = language switch
        {
            "zh-TW" or "zh-Hant" or "zh-Hant-TW" => " TC",
            "zh-HK" or "zh-Hant-HK" => " HK",
            _ when language.StartsWith("zh", StringComparison.Ordinal) => " SC",
            _ when language.StartsWith("ko", StringComparison.Ordinal) => " KR",
            _ => " JP",
        };
        SKTypeface? found = null;
        // Only collections have more than one font to try, and a null typeface marks their end.
        // The first font is kept in case no name ends in the region. For zh-TW, a collection with
        // names in JP, KR and TC starts with JP and ends up with TC.
        for (var index = 0; index < (path.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase) ? 10 : 1); index++)
        {
            if (SKTypeface.FromFile(path, index) is not { } typeface)
                break;
            found ??= typeface;
            if (!typeface.FamilyName.EndsWith(region, StringComparison.Ordinal))
                continue;
            found = typeface;
            break;
        }
        return found is null ? null : Face(path, found);
    }

    private static List<(string Path, int Rank)> FindFiles()
    {
        var files = new List<(string Path, int Rank)>();
        foreach (var folder in Folders)
        {
            if (!Directory.Exists(folder))
                continue;
            // The try is inside the loop, so an unreadable folder costs only the rest of its own
            // files. Those already listed stay, and the next folder is still searched.
            try
            {
                foreach (var path in Directory.EnumerateFiles(folder, "*.*", SearchOption.AllDirectories))
                    if (Path.GetExtension(path).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
                        files.Add((path, Rank(Path.GetFileName(path))));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"Fonts in {folder} cannot be read: {error.Message}");
            }
        }
        // The path settles equal ranks, so the choice doesn't depend on the order in which the
        // file system lists the files.
        files.Sort(static (a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank) : string.CompareOrdinal(a.Path, b.Path));
        return files;
    }

    private static int Rank(string name)
    {
        // Lower ranks are tried first. "SansCJK-Regular.ttc" gets 0, "SansCJK-Bold.ttc" 1,
        // "Sans-Regular.ttf" 2 and "SerifCJK-Regular.ttc" 4, so a serif or monospaced font comes
        // after all others, even when it is made for CJK.
        var rank = name.Contains("CJK", StringComparison.OrdinalIgnoreCase) ? 0 : 2;
        if (name.Contains("Serif", StringComparison.OrdinalIgnoreCase) || name.Contains("Mono", StringComparison.OrdinalIgnoreCase))
            rank += 4;
        if (!name.Contains("Regular", StringComparison.OrdinalIgnoreCase))
            rank++;
        return rank;
    }
}
