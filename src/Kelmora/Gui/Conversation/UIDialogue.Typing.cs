namespace Kelmora.Gui;

partial class UIDialogue
{
    /// <summary>How long each character takes, in seconds.</summary>
    public record struct Delays(float DelayCharacter, float DelayComma, float DelaySpace, float DelayPeriod, float DelayTripPeriod)
    {
        public static readonly Delays Default = new(0.02f, 0.05f, 0.03f, 0.3f, 0.25f);

        public readonly float GetDelayAt(ReadOnlySpan<char> text, int i)
        {
            switch (text[i])
            {
                case ' ':
                    return DelaySpace;
                case ',':
                    return DelayComma;
                case not ('.' or '!' or '?'):
                    return DelayCharacter;
            }
            var (before, after) = (i, i);
            while (before > 0 && text[before] == '.')
                before--;
            while (after < text.Length && text[after] == '.')
                after++;
            return after - before <= 1 ? DelayPeriod : DelayTripPeriod;
        }
    }

    /// <summary>How far a text has been typed.</summary>
    /// <param name="CharI">The index of the character that is being typed; -1 before the first.</param>
    /// <param name="CharF">How far this character has appeared, 0 to 1.</param>
    public readonly record struct TypewriterResult(string SourceText, int CharI, float CharF, bool IsNewWord, bool IsNewCharacter);

    public static TypewriterResult TypewriterText(string text, float time) => TypewriterText(text, ref time);

    public static TypewriterResult TypewriterText(string text, ref float time) => TypewriterText(text, ref time, Delays.Default);

    /// <param name="time">Seconds since the text began. It becomes the seconds since the text was complete, below 0
    /// until then.</param>
    public static TypewriterResult TypewriterText(string text, ref float time, Delays delays)
    {
        const float fadeIn = 0.1f;
        if (time < 0)
            return new(text, -1, 0, false, false);
        var (index, share) = (text.Length, 0f);
        var (isNewWord, isNewCharacter) = (false, false);
        var start = 0f;
        for (var i = 0; i < text.Length; i++)
        {
            if (start - time >= 0 && start - time < DeltaTime)
            {
                if (char.IsWhiteSpace(text[i]))
                    continue;
                isNewCharacter = true;
                isNewWord |= i == 0 || char.IsWhiteSpace(text[i - 1]);
            }
            var end = start + delays.GetDelayAt(text, i);
            if (end > time && index == text.Length)
            {
                index = i;
                var span = MathF.Min(start + fadeIn, end) - start;
                share = span == 0 ? 0 : Scalar.Clamp01((time - start) / span);
            }
            start = end;
        }
        time -= start;
        return new(text, index, share, isNewWord, isNewCharacter);
    }
}
