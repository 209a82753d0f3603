using System.Runtime.CompilerServices;
using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

/// <summary>One piece of music: lines of notes for instruments. Music.txt tells how they are written.</summary>
/// <param name="BeatSeconds">How long a beat lasts.</param>
internal sealed record Score(string Name, bool IsLoop, float BeatSeconds, int Beats, float Level)
{
    /// <summary>Samples a second: music has nothing above 12 kHz.</summary>
    private const int Rate = SoundMixer.SampleRate / Speed;

    private const int Speed = 2;

    /// <summary>Seconds that a piece rings on after its end.</summary>
    private const float RingsOn = 2.5f;

    public List<Line> Lines { get; } = [];

    public readonly record struct Note(float[] Pitches, float Start, float Beats);

    public sealed record Line(string Layer, Recipe Instrument, float Level, float Width, List<Note> Notes, float Beats);

    /// <param name="layers">The layers to play; none for all.</param>
    public AudioClip Play(params string[] layers) => Play([], layers);

    /// <param name="voices">Single notes that were made before, for pieces that share them.</param>
    public AudioClip Play(Dictionary<(Recipe, float, float), AudioClip> voices, params string[] layers)
    {
        var seconds = Beats * BeatSeconds + (IsLoop ? 0 : RingsOn);
        var lines = Lines.FindAll(line => layers.Length == 0 || Array.IndexOf(layers, line.Layer) >= 0);
        // If all lines come from the middle, one channel is enough.
        var sides = lines.Exists(static line => line.Width > 0) ? 2 : 1;
        var samples = new float[(int)(seconds * Rate) * sides];
        foreach (var line in lines)
            Play(line, voices, samples, sides);
        return IsLoop ? AudioClip.MakeLoop(Name, samples, sides, Rate) : new AudioClip(Name, samples, sides, Rate);
    }

    private void Play(Line line, Dictionary<(Recipe, float, float), AudioClip> voices, float[] samples, int sides)
    {
        for (var round = 0f; round < Beats; round += line.Beats)
            foreach (var note in line.Notes)
            {
                if (round + note.Start >= Beats)
                    break;
                for (var i = 0; i < note.Pitches.Length; i++)
                {
                    var key = (line.Instrument, note.Pitches[i], note.Beats * BeatSeconds);
                    if (!voices.TryGetValue(key, out var voice))
                        voices[key] = voice = MakeVoice(key.Instrument, key.Item2, key.Item3);
                    var side = note.Pitches.Length == 1 ? 0 : line.Width * (2f * i / (note.Pitches.Length - 1) - 1);
                    Add(voice, samples, (round + note.Start) * BeatSeconds, line.Level * Level, side, sides);
                }
            }
    }

    private static AudioClip MakeVoice(Recipe instrument, float hertz, float seconds)
    {
        var maker = new ClipMaker(instrument.GetLength(seconds) / Speed);
        instrument.Write(maker, hertz, seconds, speed: Speed);
        return maker.Make("", 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Add(AudioClip voice, float[] samples, float at, float level, float side, int sides)
    {
        var (left, right) = (level * MathF.Sqrt(1 - side), level * MathF.Sqrt(1 + side));
        var to = (int)(at * Rate) * sides;
        foreach (var sample in voice.Samples)
        {
            if (to >= samples.Length)
            {
                // In a loop, sound that lasts beyond the end is heard at the start.
                if (!IsLoop)
                    break;
                to -= samples.Length;
            }
            samples[to] += sample * left;
            if (sides > 1)
                samples[to + 1] += sample * right;
            to += sides;
        }
    }
}
