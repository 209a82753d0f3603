using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

/// <summary>One piece of music: lines of notes for instruments. Music.txt tells how they are written.</summary>
/// <param name="BeatSeconds">How long a beat lasts.</param>
internal sealed record Score(string Name, bool IsLoop, float BeatSeconds, int Beats, float Level)
{
    /// <summary>Music has nothing above 12 kHz.</summary>
    private const int Rate = SoundMixer.SampleRate / Speed;

    private const int Speed = 2;
    private const int Sides = 2;

    /// <summary>What a piece that ends rings on for.</summary>
    private const float RingsOn = 2.5f;

    public List<Line> Lines { get; } = [];

    public readonly record struct Note(float[] Pitches, float Start, float Beats);

    public sealed record Line(string Layer, Recipe Instrument, float Level, float Width, List<Note> Notes, float Beats);

    /// <param name="layers">The layers to play; none for all.</param>
    public AudioClip Play(params string[] layers)
    {
        var seconds = Beats * BeatSeconds + (IsLoop ? 0 : RingsOn);
        var samples = new float[(int)(seconds * Rate) * Sides];
        foreach (var line in Lines)
            if (layers.Length == 0 || Array.IndexOf(layers, line.Layer) >= 0)
                Play(line, samples);
        var clip = new AudioClip(Name, samples, Sides, Rate);
        return IsLoop ? Loops.Turn(clip) : clip;
    }

    private void Play(Line line, float[] samples)
    {
        var voices = new Dictionary<(float, float), AudioClip>();
        for (var round = 0f; round < Beats; round += line.Beats)
            foreach (var note in line.Notes)
            {
                if (round + note.Start >= Beats)
                    break;
                for (var i = 0; i < note.Pitches.Length; i++)
                {
                    var key = (note.Pitches[i], note.Beats);
                    if (!voices.TryGetValue(key, out var voice))
                        voices[key] = voice = MakeVoice(line.Instrument, note.Pitches[i], note.Beats * BeatSeconds);
                    var side = note.Pitches.Length == 1 ? 0 : line.Width * (2f * i / (note.Pitches.Length - 1) - 1);
                    Add(voice, samples, (round + note.Start) * BeatSeconds, line.Level * Level, side);
                }
            }
    }

    private static AudioClip MakeVoice(Recipe instrument, float hertz, float seconds)
    {
        var maker = new ClipMaker(instrument.GetLength(seconds) / Speed);
        instrument.Write(maker, hertz, seconds, speed: Speed);
        return maker.Make("", 1);
    }

    private void Add(AudioClip voice, float[] samples, float at, float level, float side)
    {
        var (left, right) = (level * MathF.Sqrt(1 - side), level * MathF.Sqrt(1 + side));
        var start = (int)(at * Rate) * Sides;
        var sound = voice.Samples;
        for (var i = 0; i < sound.Length; i++)
        {
            var to = start + i * Sides;
            // What rings past the end of a loop is heard at its start.
            if (to >= samples.Length && !IsLoop)
                break;
            to %= samples.Length;
            samples[to] += sound[i] * left;
            samples[to + 1] += sound[i] * right;
        }
    }
}
