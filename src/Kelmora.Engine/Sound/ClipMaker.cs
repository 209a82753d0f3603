using System.Runtime.CompilerServices;

namespace Kelmora.Engine.Sound;

/// <summary>
/// Composes a clip from tones and noise, layer by layer. Everything is reproducible: the same calls with the same seed
/// make the same samples.
/// </summary>
/// <remarks>Most clips are made once, at the start: what is hot is compiled for speed before its first call.</remarks>
public sealed class ClipMaker
{
    private const float Rate = SoundMixer.SampleRate;

    /// <summary>Samples that are made in one go.</summary>
    private const int Piece = 32;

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
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public ClipMaker Tone(Waveform waveform, float fromHertz, float toHertz, float level, Envelope envelope, float at = 0)
    {
        Span<float> piece = stackalloc float[Piece];
        var phase = 0f;
        var step = fromHertz / Rate;
        var glide = MathF.Pow(toHertz / fromHertz, Piece / (envelope.Length * Rate));
        var layer = new Layer(this, envelope, level, at);
        while (layer.IsOpen)
        {
            Shape(waveform, piece, phase + step, step);
            phase += step * Piece;
            phase -= MathF.Floor(phase);
            step *= glide;
            layer.Add(piece);
        }
        return this;
    }

    public ClipMaker Tone(Waveform waveform, float hertz, float level, Envelope envelope, float at = 0) =>
        Tone(waveform, hertz, hertz, level, envelope, at);

    /// <summary>Adds noise between two frequencies: breath, wind, dust, the rattle of metal.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public ClipMaker Noise(float lowHertz, float highHertz, float level, Envelope envelope, float at = 0)
    {
        Span<float> piece = stackalloc float[Piece];
        var keepsBelow = Share(highHertz);
        var keepsAbove = Share(lowHertz);
        float smooth = 0, smoother = 0, slow = 0;
        var layer = new Layer(this, envelope, level, at);
        while (layer.IsOpen)
        {
            foreach (ref var sample in piece)
            {
                smooth += (NextNoise() - smooth) * keepsBelow;
                smoother += (smooth - smoother) * keepsBelow;
                slow += (smoother - slow) * keepsAbove;
                sample = smoother - slow;
            }
            layer.Add(piece);
        }
        return this;
    }

    /// <summary>Dulls everything added so far above a frequency.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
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

    /// <summary>Scales the loudest moment to the given peak and hands out the clip. Nothing can be added afterwards.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public AudioClip Make(string name, float peak = 0.8f)
    {
        var loudest = 0f;
        foreach (var sample in _samples)
            loudest = MathF.Max(loudest, MathF.Abs(sample));
        var scale = loudest > 0 ? peak / loudest : 0;
        foreach (ref var sample in _samples.AsSpan())
            sample *= scale;
        return _wrap ? AudioClip.MakeLoop(name, _samples) : new AudioClip(name, _samples);
    }

    private static float Share(float hertz) => 1 - MathF.Exp(-2 * MathF.PI * hertz / Rate);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Shape(Waveform waveform, Span<float> piece, float phase, float step)
    {
        if (waveform == Waveform.Sine)
        {
            // A pointer that turns: far cheaper than a sine for each sample.
            var (sin, cos) = MathF.SinCos(phase * MathF.Tau);
            var (turnSin, turnCos) = MathF.SinCos(step * MathF.Tau);
            foreach (ref var sample in piece)
            {
                sample = sin;
                (sin, cos) = (sin * turnCos + cos * turnSin, cos * turnCos - sin * turnSin);
            }
            return;
        }
        foreach (ref var sample in piece)
        {
            phase -= MathF.Floor(phase);
            sample = waveform switch
            {
                Waveform.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
                Waveform.Square => phase < 0.5f ? 1 : -1,
                _ => 2 * phase - 1,
            };
            phase += step;
        }
    }

    private float NextNoise()
    {
        _noise ^= _noise << 13;
        _noise ^= _noise >> 17;
        _noise ^= _noise << 5;
        return _noise / (float)uint.MaxValue * 2 - 1;
    }

    /// <summary>Adds a wave piece by piece, each as loud as its envelope says, in straight lines.</summary>
    private ref struct Layer(ClipMaker maker, Envelope envelope, float level, float at)
    {
        private readonly int _count = (int)(envelope.Length * Rate);
        private int _done;
        private int _place = (int)(at * Rate);
        private float _strength = envelope.At(0) * level;

        /// <summary>Something of it is still to be heard.</summary>
        public readonly bool IsOpen => _done < _count && (maker._wrap || _place < maker._samples.Length);

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Add(scoped ReadOnlySpan<float> piece)
        {
            piece = piece[..Math.Min(Piece, _count - _done)];
            _done += Piece;
            var samples = maker._samples;
            var (strength, next) = (_strength, envelope.At(_done / Rate) * level);
            var rise = (next - strength) / Piece;
            foreach (var sample in piece)
            {
                if (_place >= samples.Length)
                {
                    if (!maker._wrap)
                        return;
                    _place %= samples.Length;
                }
                samples[_place++] += sample * strength;
                strength += rise;
            }
            _strength = next;
        }
    }
}
