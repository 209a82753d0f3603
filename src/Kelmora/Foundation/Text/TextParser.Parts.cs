namespace Kelmora.Foundation;

public partial struct TextParser
{
    private readonly TextParser Plain(int start, int end) => new(String, start, end);

    /// <summary>Takes the letters, digits and "_" that come next. The word can be empty.</summary>
    public TextParser CreateWord()
    {
        DoWS();
        var end = I;
        while (end < End && (char.IsLetterOrDigit(String[end]) || String[end] == '_'))
            end++;

        var word = Plain(I, end);
        I = end;
        DoWS();
        return word;
    }

    public string TakeWord() => CreateWord().S;

    /// <summary>Takes the quotes or brackets that come next and returns their content, or else takes a word.</summary>
    public TextParser CreateItem()
    {
        DoWS();
        if (IsAtEnd)
            return Empty;
        if (String[I] is not ('"' or '(' or '[' or '{'))
            return CreateWord();

        var close = ParseBrackets(String, I, End);
        var item = Plain(I + 1, close);
        I = Math.Min(close + 1, End);
        return item;
    }

    public TextParser CreateSub(int maxLength)
    {
        var start = I;
        I += Math.Max(0, Math.Min(Length, maxLength));
        return new TextParser(String, start, I, AutoSkipWhitespace);
    }

    public TextParser CreateSubUntil(string marker, bool skipMarker = true)
    {
        var (start, length) = GetIndexUntil(marker, skipMarker);
        return new TextParser(String, start, start + length, AutoSkipWhitespace);
    }

    /// <summary>Moves to the marker, or to the end when there is none, and returns the range that was passed.</summary>
    public (int Start, int Length) GetIndexUntil(string marker, bool skipMarker = true)
    {
        var start = I;
        var offset = Remaining.IndexOf(marker, StringComparison.Ordinal);
        var length = offset < 0 ? Math.Max(0, Length) : offset;

        Advance(length + (offset >= 0 && skipMarker ? marker.Length : 0));
        return (start, length);
    }

    public TextParser TrimQuotes()
    {
        DoWS();
        return Length >= 2 && String[I] == '"' && String[End - 1] == '"' ? Inset(1) : this;
    }

    public readonly TextParser Inset(int amount)
    {
        var inner = this;
        inner.I += amount;
        inner.End = Math.Max(inner.I, inner.End - amount);
        return inner;
    }

    /// <summary>
    /// Takes a name and the group in brackets behind it, and returns the content of the group. The group may extend
    /// beyond this parser's range, and an unclosed one extends to the end of the text.
    /// </summary>
    public bool MatchArr(string? name, out TextParser i, string bracket = "[")
    {
        i = Empty;
        var start = I;
        if (name is not null && !Match(name))
            return false;

        if (!PeekMatch(bracket))
        {
            I = start;
            return false;
        }

        var inside = I + 1;
        var close = ParseBrackets(String, I);
        if (close == String.Length)
            Log.Error($"Could not close brackets for {name} at {String[inside..]}");

        i = Plain(inside, close);
        I = Math.Min(close + 1, String.Length);
        DoWS();
        return true;
    }

    /// <summary>
    /// Takes the next entry of a list such as <c>a: 1, c: (1, 2)</c>. Quotes remain part of its value.
    /// </summary>
    public Parameter TakeParameter()
    {
        var colon = -1;
        var end = I;
        for (; end < End; end++)
        {
            var c = String[end];
            if (c == ',')
                break;
            if (c == ':' && colon < 0)
                colon = end;
            else if (c is '"' or '(' or '[' or '{')
                end = ParseBrackets(String, end, End);
        }
        end = Math.Min(end, End);

        var parameter = new Parameter();
        if (colon >= 0)
        {
            parameter.Named = Plain(I, colon);
            I = colon + 1;
            DoWS();
        }

        parameter.Value = Plain(I, end);
        I = end;
        Match(',');
        return parameter;
    }
}
