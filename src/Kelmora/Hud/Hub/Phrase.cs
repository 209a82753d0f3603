namespace Kelmora.Hud;

/// <summary>Joins words, and hands out the same text again for as long as they stay the same.</summary>
internal sealed class Phrase
{
    private (string Start, string? Middle, string End) _words;
    private string _text = "";

    public string Join(string start, string? middle, string end = "")
    {
        if (_words != (start, middle, end))
            (_words, _text) = ((start, middle, end), start + middle + end);
        return _text;
    }
}
