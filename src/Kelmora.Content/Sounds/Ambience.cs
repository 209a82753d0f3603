using System.Threading.Tasks;
using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

/// <summary>What is heard when nothing happens. Computed once, on other threads, because it takes many frames' time.</summary>
public static class Ambience
{
    /// <summary>Wind over the land, with a gust now and then.</summary>
    public static Task<AudioClip> Wind { get; } = Task.Run(MakeWind);

    /// <summary>The base at peace: four slow chords under a few notes.</summary>
    public static Task<AudioClip> BaseMusic { get; } = Task.Run(MakeBaseMusic);

    private static AudioClip MakeWind()
    {
        var maker = new ClipMaker(12, seed: 5, wrap: true);
        maker.Noise(120, 420, 1, new Envelope(3, 6, 6, 1));
        maker.Noise(120, 420, 1, new Envelope(6, 0, 6, 1), 6);
        maker.Noise(300, 900, 0.5f, new Envelope(2.5f, 0.5f, 3, 1.5f), 3);
        maker.Noise(250, 700, 0.4f, new Envelope(2, 1, 3, 1.5f), 8.5f);
        return maker.Make("Wind", 0.35f);
    }

    private static AudioClip MakeBaseMusic()
    {
        const float chord = 5;
        float[][] chords = [[110, 164.81f, 261.63f], [87.31f, 174.61f, 220], [130.81f, 196, 329.63f], [98, 146.83f, 246.94f]];
        float[] melody = [659.26f, 523.25f, 0, 440, 523.25f, 0, 392, 0, 493.88f, 587.33f, 0, 392];

        var maker = new ClipMaker(chord * chords.Length, wrap: true);
        for (var i = 0; i < chords.Length; i++)
            foreach (var note in chords[i])
            {
                maker.Tone(Waveform.Triangle, note, 0.3f, new Envelope(1.6f, 2, 3.2f, 1.5f), i * chord);
                maker.Tone(Waveform.Sine, note * 1.004f, 0.3f, new Envelope(2, 2, 3, 1.5f), i * chord);
            }
        maker.LowPass(900);
        for (var i = 0; i < melody.Length; i++)
            if (melody[i] > 0)
                maker.Tone(Waveform.Sine, melody[i], 0.13f, new Envelope(0.03f, 0, 2.4f, 2.5f), i * chord / 3 + 0.4f);
        return maker.Make("Base", 0.5f);
    }
}
