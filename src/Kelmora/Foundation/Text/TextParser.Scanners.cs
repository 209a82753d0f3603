namespace Kelmora.Foundation;

public partial struct TextParser
{
    /// <summary>The first index at or after <paramref name="s"/> that is not white space.</summary>
    public static int ParseWhitespace(string path, int s)
    {
        while (s < path.Length && char.IsWhiteSpace(path[s]))
            s++;
        return s;
    }

    public static int ParseUntilNewLine(string str, int start, int end)
    {
        while (start < end && str[start] is not ('\r' or '\n'))
            start++;
        return Math.Min(start, end);
    }

    /// <summary>
    /// The index at which the needle begins (or ends, with <paramref name="skipNeedle"/>), or
    /// <paramref name="end"/> when it isn't found.
    /// </summary>
    public static int ParseUntil(string str, int start, int end, string needle, bool skipNeedle = false)
    {
        if (start >= end)
            return end;

        var offset = str.AsSpan(start, end - start).IndexOf(needle, StringComparison.Ordinal);
        return offset < 0 ? end : start + offset + (skipNeedle ? needle.Length : 0);
    }

    /// <summary>
    /// The index of the quote that closes the one at <paramref name="s"/>, or
    /// <paramref name="end"/> when there is none.
    /// </summary>
    public static int ParseString(string path, int s, int end)
    {
        for (s++; s < end; s++)
        {
            if (path[s] == '"')
                return s;
            if (path[s] == '\\')
                s++;
        }
        return end;
    }

    public static int ParseBrackets(string path, int s) => ParseBrackets(path, s, path.Length);

    /// <summary>
    /// The index at which the quote or bracket at <paramref name="s"/> is closed, or <paramref name="end"/>. Any
    /// closing bracket closes the innermost open one. Brackets in strings and comments don't count.
    /// </summary>
    public static int ParseBrackets(string path, int s, int end)
    {
        var depth = 0;
        while (s < end)
        {
            switch (path[s])
            {
                case '/' when s + 1 < end && path[s + 1] == '*':
                    s = ParseUntil(path, s + 2, end, "*/", true);
                    continue;
                case '/' when s + 1 < end && path[s + 1] == '/':
                    s = ParseUntilNewLine(path, s, end);
                    continue;
                case '"':
                    s = ParseString(path, s, end);
                    if (depth == 0)
                        return s;
                    break;
                case '(' or '[' or '{':
                    depth++;
                    break;
                case ')' or ']' or '}':
                    if (depth == 1)
                        return s;
                    depth--;
                    break;
            }
            s++;
        }
        return end;
    }

    public static bool ReadMatch(string str, int index, string needle) =>
        string.CompareOrdinal(str, index, needle, 0, needle.Length) == 0;

    public static bool ReadMatchNoCase(string str, int index, string needle) =>
        index <= str.Length && str.AsSpan(index).StartsWith(needle, StringComparison.OrdinalIgnoreCase);

    /// <summary>The first of the needles that stands at the index, ignoring case, or null.</summary>
    public static string? ReadMatchNoCase(string str, int index, string[] needles)
    {
        foreach (var needle in needles)
        {
            if (ReadMatchNoCase(str, index, needle))
                return needle;
        }
        return null;
    }
}
