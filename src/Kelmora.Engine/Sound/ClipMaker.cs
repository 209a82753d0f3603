namespace Kelmora.Engine.Sound;

/// <summary>
/// Composes a clip from tones and noise, layer by layer. Everything is reproducible: the same calls with the same seed
/// make the same samples.
/// </summary>
public sealed class ClipMaker
{
    private const float Rate = SoundMixer.SampleRate;

    private readonly float[] _samples;
    private readonly bool _wrap;
    private uint _noise;

    /// <param name="wrap">For loops: what rings on past the end is heard at the start.</param>
    public ClipMaker(float seconds, int seed = 1, bool wrap = false)
    {
        _samples = new float[Math.Max((int)(seconds * Rate), 1)];
        _noise = (uint)seed * 2654435769u | 1;
        _wrap = wrap;
    }

    /// <summary>Adds a tone that glides from one frequency to another over its length.</summary>
    public ClipMaker Tone(Waveform waveform, float fromHertz, float toHertz, float level, Envelope envelope, float at = 0)
    {
        var phase = 0f;
        var step = (double)fromHertz / Rate;
        var glide = Math.Pow((double)toHertz / fromHertz, 1 / (envelope.Length * Rate));
        foreach (var (i, strength) in Strengths(envelope, level))
        {
            phase += (float)step;
            phase -= MathF.Floor(phase);
            step *= glide;
            Add(at, i, Shape(waveform, phase) * strength);
        }
        return this;
    }

    public ClipMaker Tone(Waveform waveform, float hertz, float level, Envelope envelope, float at = 0) =>
        Tone(waveform, hertz, hertz, level, envelope, at);

    /// <summary>Adds noise between two frequencies: breath, wind, dust, the rattle of metal.</summary>
    public ClipMaker Noise(float lowHertz, float highHertz, float level, Envelope envelope, float at = 0)
    {
        var keepsBelow = Share(highHertz);
        var keepsAbove = Share(lowHertz);
        float smooth = 0, smoother = 0, slow = 0;
        foreach (var (i, strength) in Strengths(envelope, level))
        {
            smooth += (NextNoise() - smooth) * keepsBelow;
            smoother += (smooth - smoother) * keepsBelow;
            slow += (smoother - slow) * keepsAbove;
            Add(at, i, (smoother - slow) * strength);
        }
        return this;
    }

    /// <summary>Dulls everything added so far above a frequency.</summary>
    public ClipMaker LowPass(float hertz)
    {
        var share = Share(hertz);
        var smooth = 0f;
        // A loop has no beginning: the first round only finds out how it arrives there.
        for (var round = _wrap ? 0 : 1; round < 2; round++)
            foreach (ref var sample in _samples.AsSpan())
            {
                smooth += (sample - smooth) * share;
                if (round == 1)
                    sample = smooth;
            }
        return this;
    }

    /// <summary>Scales the loudest moment to the given peak and hands out the clip.</summary>
    public AudioClip Make(string name, float peak = 0.8f)
    {
        var loudest = 0f;
        foreach (var sample in _samples)
            loudest = MathF.Max(loudest, MathF.Abs(sample));
        var scale = loudest > 0 ? peak / loudest : 0;
        var samples = new float[_samples.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = _samples[i] * scale;
        return new AudioClip(name, samples);
    }

    /// <summary>The envelope sample by sample, worked out in short straight pieces.</summary>
    private static IEnumerable<(int Index, float Strength)> Strengths(Envelope envelope, float level)
    {
        const int piece = 32;
        var count = (int)(envelope.Length * Rate);
        var next = envelope.At(0) * level;
        for (var start = 0; start < count; start += piece)
        {
            var from = next;
            next = envelope.At((start + piece) / Rate) * level;
            for (var i = 0; i < piece && start + i < count; i++)
                yield return (start + i, from + (next - from) * i / piece);
        }
    }

    private static float Share(float hertz) => 1 - MathF.Exp(-2 * MathF.PI * hertz / Rate);

    private static float Shape(Waveform waveform, float phase) => waveform switch
    {
        Waveform.Sine => MathF.Sin(phase * 2 * MathF.PI),
        Waveform.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
        Waveform.Square => phase < 0.5f ? 1 : -1,
        _ => 2 * phase - 1,
    };

    private void Add(float at, int index, float value)
    {
        var i = (int)(at * Rate) + index;
        if (_wrap)
            i %= _samples.Length;
        if (i < _samples.Length)
            _samples[i] += value;
    }

    private float NextNoise()
    {
        _noise ^= _noise << 13;
        _noise ^= _noise >> 17;
        _noise ^= _noise << 5;
        return _noise / (float)uint.MaxValue * 2 - 1;
    }
}
