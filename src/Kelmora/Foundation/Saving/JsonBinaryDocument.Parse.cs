/*
 * Turns the document's text into the flat node list in one pass, with each parent placed before
 * its children. Parse handles closing braces and commas itself and gives the rest to ParseToken,
 * which finds the next unescaped mark and lets it decide between a scope name and a run of values.
 * The stack of open scopes links the two: ParseToken pushes a scope's node index, and Parse pops
 * it at the closing brace. Text that fits neither form raises a MalformedDocumentException.
 */
using System.Buffers;
using System.Runtime.InteropServices;

namespace Kelmora.Foundation;

public sealed partial class JsonBinaryDocument
{
    private static readonly SearchValues<char> TokenMarks = SearchValues.Create(",:{}~=\\");

    private static readonly SearchValues<char> RunCharacters = SearchValues.Create(
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_+/" + JsonBinary.ZeroByte);

    private void Parse()
    {
        using var open = default(StaticList<int>);
        var i = 0;
        while (i < Document.Length)
        {
            i = SkipWhitespace(i);
            if (Match(i, '}'))
            {
                if (open.Count == 0)
                    throw Malformed("closes a scope that is not open", i);
                // A scope's Behind can be known only now, when its children are in the list. In
                // `R{A{AA}B{}}` the nodes are R 0, A 1, AA 2 and B 3, so closing A sets 3 and
                // closing R sets 4. The span is needed because the list's indexer returns a copy
                // of the struct.
                CollectionsMarshal.AsSpan(_nodes)[open.Pop()].Behind = _nodes.Count;
                i++;
            }
            else if (Match(i, ','))
            {
                i++;
            }
            else
            {
                i = ParseToken(i, open);
            }
        }

        if (open.Count > 0)
            throw Malformed("ends inside a scope", i);
    }

    /// <summary>
    /// Reads the name of a scope, or a group of values, and returns the index at which the next token starts.
    /// </summary>
    private int ParseToken(int start, StaticList<int> open)
    {
        var stop = FindTokenEnd(start);
        var end = TrimWhitespace(start, stop);
        var parent = open.Count > 0 ? open[^1] : None;
        // Text that runs out before a mark is treated as if a comma followed, which leads to the
        // exception below.
        switch (stop < Document.Length ? Document[stop] : ',')
        {
            case ':' or '{' or '~':
                var isQuoted = end - start >= 2 && Document[start] == '"' && Document[end - 1] == '"';
                var name = isQuoted
                    ? new DocumentSegment(Document, start + 1, end - 1)
                    : new DocumentSegment(Document, start, end);
                _nodes.Add(new Node(parent, Node.Types.FieldName, name, _nodes.Count + 1));
                var next = SkipWhitespace(stop + 1);
                // A tilde ends a name that has no body, so nothing is pushed and no closing brace
                // is expected.
                if (Document[stop] == '~')
                    return next;
                open.Add(_nodes.Count - 1);
                return Match(next, '{') ? next + 1 : next;

            case '=':
                AddRun(parent, start, end, stop + 1);
                return SkipWhitespace(stop + 1);

            case '}':
                // The brace itself isn't consumed, so that Parse sees it next and closes the
                // scope.
                AddRun(parent, start, end, end);
                return stop;

            default:
                throw Malformed("has a token that is neither a scope nor values", start);
        }
    }

    private void AddRun(int parent, int start, int digitsEnd, int end)
    {
        // This is checked here, and not when the values are read, because by then it can be too
        // late to load an older save.
        if (Document.AsSpan(start, digitsEnd - start).ContainsAnyExcept(RunCharacters))
            throw Malformed("has values with characters that are no digits", start);
        // digitsEnd lies before any trailing white space, so `AA=` gives 2 and 3 and passes, while
        // `AA =` gives 2 and 4 and is refused.
        if (end > digitsEnd + 1)
            throw Malformed("has white space within values", start);
        _nodes.Add(new Node(parent, Node.Types.Binary, new DocumentSegment(Document, start, end), _nodes.Count + 1));
    }

    private int FindTokenEnd(int start)
    {
        // Marks between quotes belong to the name, so the search starts after the closing quote.
        var i = Match(start, '"') ? MatchQuotes(start) + 1 : start;
        while (i < Document.Length)
        {
            var step = Document.AsSpan(i).IndexOfAny(TokenMarks);
            if (step < 0)
                break;
            i += step;
            if (Document[i] != '\\')
                return i;
            // The escaped character is skipped too, which can take i past the end; the loop then
            // stops.
            i += 2;
        }

        return Document.Length;
    }

    private int MatchQuotes(int start)
    {
        for (var i = start + 1; i < Document.Length; i++)
        {
            if (Document[i] == Document[start])
                return i;
            if (Document[i] == '\\')
                i++;
        }

        throw Malformed("has a quote that is never closed", start);
    }

    /// <summary>Counts the characters that separate nodes. A document never has more nodes than that.</summary>
    private static int CountTokenMarks(string text)
    {
        var count = 0;
        foreach (var mark in "{}=~:")
            count += text.AsSpan().Count(mark);
        return count;
    }

    private bool Match(int index, char c) => index < Document.Length && Document[index] == c;

    private int SkipWhitespace(int index)
    {
        while (index < Document.Length && char.IsWhiteSpace(Document[index]))
            index++;
        return index;
    }

    private int TrimWhitespace(int start, int end)
    {
        while (end > start && char.IsWhiteSpace(Document[end - 1]))
            end--;
        return end;
    }

    private static MalformedDocumentException Malformed(string what, int index) =>
        new($"The save document {what} (at character {index}).");
}
