using System.Globalization;

namespace Kelmora.Content.Sounds;

/// <summary>How high something sounds: in hertz, as a note, or as a multiple of the note that is played.</summary>
internal readonly record struct Pitch(float Value, Pitch.Kinds Kind)
{
    private const string Scale = "C D EF G A B";
    private const float ConcertPitch = 440;

    public enum Kinds { Hertz, Note, Times }

    /// <param name="played">The frequency of the note that the instrument plays.</param>
    /// <param name="shift">A factor on the result. Notes ignore it, so that they stay in tune.</param>
    public float In(float played, float shift) => Kind switch
    {
        Kinds.Hertz => Value * shift,
        Kinds.Times => Value * played,
        _ => Value,
    };

    public static Pitch Parse(ReadOnlySpan<char> text)
    {
        if (text[0] == 'x')
            return new(Number(text[1..]), Kinds.Times);
        var step = Scale.IndexOf(text[0]);
        if (step < 0)
            return new(Number(text), Kinds.Hertz);
        if (text[1] == '#')
        {
            step++;
            text = text[1..];
        }
        var octave = text[1] - '0';
        return new(ConcertPitch * MathF.Pow(2, octave - 4 + (step - Scale.IndexOf('A')) / 12f), Kinds.Note);
    }

    internal static float Number(ReadOnlySpan<char> text) => float.Parse(text, CultureInfo.InvariantCulture);
}
