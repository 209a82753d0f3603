namespace Kelmora.Foundation;

public partial struct TextParser
{
    public readonly bool PeekMatch(char c) => I < End && String[I] == c;
    public readonly bool PeekMatch(string text) => Remaining.StartsWith(text, StringComparison.Ordinal);

    /// <summary>
    /// Skips white space and returns the next character without taking it, or the character 0 at the end.
    /// </summary>
    public char PeekChar()
    {
        DoWS();
        return I < End ? String[I] : '\0';
    }

    public readonly string PeekString(int maxLength = int.MaxValue, string defaultValue = "")
    {
        var length = Math.Min(Length, maxLength);
        return length <= 0 ? defaultValue : String.Substring(I, length);
    }

    public string TakeString(int maxLength = int.MaxValue, string defaultValue = "")
    {
        if (Math.Min(Length, maxLength) <= 0)
            return defaultValue;

        var text = PeekString(maxLength);
        Advance(text.Length);
        return text;
    }

    public TextParser Skip(int maxLength)
    {
        Advance(Math.Max(0, Math.Min(Length, maxLength)));
        return this;
    }

    public bool Match(char c) => PeekMatch(c) && Advance(1);
    public bool Match(string text) => PeekMatch(text) && Advance(text.Length);

    /// <summary>Takes the word if it comes next and isn't the beginning of a longer word.</summary>
    public bool MatchWord(string word)
    {
        var next = I + word.Length;
        return PeekMatch(word) && (next >= End || !char.IsLetterOrDigit(String[next])) && Advance(word.Length);
    }

    /// <summary>
    /// Takes the text and <paramref name="endWith"/>, if they come next, one directly after the other.
    /// </summary>
    public bool MatchExp(string text, string endWith = ".")
    {
        if (!PeekMatch(text) || !Remaining[text.Length..].StartsWith(endWith, StringComparison.Ordinal))
            return false;

        return Advance(text.Length) && Advance(endWith.Length);
    }

    private bool Advance(int count)
    {
        I += count;
        DoWS();
        return true;
    }
}
