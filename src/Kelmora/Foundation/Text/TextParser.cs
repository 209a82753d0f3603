namespace Kelmora.Foundation;

/// <summary>
/// Reads a text piece by piece; the game's small languages are parsed with it. It is a struct and never copies the
/// text: each word, group or parameter that it returns is another parser over the same string.
/// </summary>
public partial struct TextParser : IEquatable<TextParser>, IEquatable<string>
{
    public static readonly TextParser Empty = new("");

    public string String;
    public bool AutoSkipWhitespace;

    /// <summary>The index after the last character of the range.</summary>
    public int End;

    /// <summary>Characters that are skipped like white space.</summary>
    public string SkipCharacters;

    /// <summary>The index of the next character.</summary>
    public int I;

    public TextParser(string str, int start = 0)
        : this(str, start, str.Length)
    {
    }

    public TextParser(string str, int start, int end, bool skipWS = true, string skipChars = "")
    {
        String = str;
        I = start;
        End = end;
        AutoSkipWhitespace = skipWS;
        SkipCharacters = skipChars;
    }

    public readonly int Length => End - I;
    public readonly bool IsAtEnd => I >= End;
    public readonly bool IsValid => End > 0;
    public readonly char this[int index] => String[I + index];

    /// <summary>The remaining text, as a new string.</summary>
    public readonly string S => IsAtEnd ? "" : String[I..End];

    private readonly ReadOnlySpan<char> Remaining => IsAtEnd ? default : String.AsSpan(I, Length);

    public void DoWS()
    {
        if (!AutoSkipWhitespace && string.IsNullOrEmpty(SkipCharacters))
            return;

        while (I < End && (char.IsWhiteSpace(String[I]) || SkipCharacters.Contains(String[I])))
            I++;
    }

    public readonly bool Equals(TextParser other) => Remaining.SequenceEqual(other.Remaining);
    public readonly bool Equals(string? other) => other is not null && Remaining.SequenceEqual(other);
    public override readonly bool Equals(object? obj) => obj is TextParser parser ? Equals(parser) : Equals(obj as string);
    public override readonly int GetHashCode() => string.GetHashCode(Remaining);
    public override readonly string ToString() => $"{S}  :  I{I} E{End} {String}";
}
