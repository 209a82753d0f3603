using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

/// <summary>How a sound is made, read from a line of text; Sounds.txt tells how one is written.</summary>
internal sealed class Recipe
{
    private const float Milliseconds = 0.001f;
    private const float UntilTheEnd = -1;

    private readonly List<Layer> _layers = [];

    private enum Kinds { Tone, Noise, LowPass }

    private readonly record struct Layer(Kinds Kind, Waveform Waveform, Pitch From, Pitch To, float Level, Envelope Envelope, float[] Starts);

    public Recipe(string text)
    {
        foreach (var layer in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            _layers.Add(Read(layer.Split(' ')));
    }

    /// <param name="played">The note, in hertz, for instruments.</param>
    /// <param name="seconds">How long the note is held.</param>
    /// <param name="shift">A factor near 1 that makes variants a little higher or lower.</param>
    /// <param name="speed">2 writes an octave higher in half the time, to be heard at half the rate.</param>
    public void Write(ClipMaker maker, float played = 0, float seconds = 0, float shift = 1, float speed = 1)
    {
        foreach (var layer in _layers)
        {
            var (from, to) = (layer.From.In(played, shift) * speed, layer.To.In(played, shift) * speed);
            if (layer.Kind == Kinds.LowPass)
            {
                maker.LowPass(layer.From.Value * speed);
                continue;
            }
            var (attack, hold, decay, curve) = layer.Envelope;
            if (hold == UntilTheEnd)
                hold = MathF.Max(seconds - attack, 0);
            var envelope = new Envelope(attack / speed, hold / speed, decay / speed, curve);
            foreach (var start in layer.Starts)
                if (layer.Kind == Kinds.Noise)
                    maker.Noise(from, to, layer.Level, envelope, start / speed);
                else
                    maker.Tone(layer.Waveform, from, to, layer.Level, envelope, start / speed);
        }
    }

    /// <summary>How long the sound lasts in all, for a note that is held for so many seconds.</summary>
    public float GetLength(float seconds)
    {
        var longest = 0f;
        foreach (var (_, _, _, _, _, envelope, starts) in _layers)
            foreach (var start in starts)
            {
                var hold = envelope.Hold == UntilTheEnd ? MathF.Max(seconds - envelope.Attack, 0) : envelope.Hold;
                longest = MathF.Max(longest, start + envelope.Attack + hold + envelope.Decay);
            }
        return longest;
    }

    private static Layer Read(string[] words)
    {
        if (words[0] == "low")
            return new(Kinds.LowPass, default, Pitch.Parse(words[1]), default, 0, default, []);
        var isNoise = words[0] == "noise";
        var waveform = words[0] switch { "tri" => Waveform.Triangle, "sqr" => Waveform.Square, "saw" => Waveform.Saw, _ => Waveform.Sine };
        var pitches = words[1].Split(isNoise ? '-' : '>');
        var starts = words.Length > 4 ? Array.ConvertAll(words[4].TrimStart('@').Split(','), static at => Pitch.Number(at) * Milliseconds) : [0];
        return new(isNoise ? Kinds.Noise : Kinds.Tone, waveform, Pitch.Parse(pitches[0]), Pitch.Parse(pitches[^1]),
            Pitch.Number(words[2]), ReadEnvelope(words[3]), starts);
    }

    private static Envelope ReadEnvelope(string text)
    {
        var parts = text.Split('/', '^');
        return new(
            Pitch.Number(parts[0]) * Milliseconds,
            parts[1] == "*" ? UntilTheEnd : Pitch.Number(parts[1]) * Milliseconds,
            Pitch.Number(parts[2]) * Milliseconds,
            parts.Length > 3 ? Pitch.Number(parts[3]) : 3);
    }
}
