using System.Runtime.CompilerServices;

namespace Kelmora.Engine.Sound;

/// <summary>
/// Makes a clip by adding up tones and noise. The same calls with the same seed always make the same samples.
/// </summary>
/// <remarks>
/// Most clips are made only once, at the start, so the methods with long loops are fully optimised at their first call.
/// </remarks>
public sealed class ClipMaker
{
    private const float Rate = SoundMixer.SampleRate;

    /// <summary>The number of samples that are computed together.</summary>
    private const int Piece = 32;

    private readonly float[] _samples;
    private readonly bool _wrap;
    private uint _noise;

    /// <param name="wrap">True for loops: sound that lasts beyond the end is added at the start.</param>
    public ClipMaker(float seconds, int seed = 1, bool wrap = false)
    {
        _samples = new float[Math.Max((int)(seconds * Rate), 1)];
        _noise = (uint)seed * 2654435769u | 1;
        _wrap = wrap;
    }

    /// <summary>Adds a tone that slides from one frequency to another.</summary>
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

    /// <summary>Adds noise between two frequencies, for breath, wind, dust or the rattle of metal.</summary>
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

    /// <summary>Weakens the frequencies above a limit in everything added so far.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public ClipMaker LowPass(float hertz)
    {
        var share = Share(hertz);
        var smooth = 0f;
        // A loop has no beginning, so a first round only finds the state of the filter at its start.
        for (var round = _wrap ? 0 : 1; round < 2; round++)
            foreach (ref var sample in _samples.AsSpan())
            {
                smooth += (sample - smooth) * share;
                if (round == 1)
                    sample = smooth;
            }
        return this;
    }

    /// <summary>Scales the samples to the given peak and makes the clip. Nothing can be added afterwards.</summary>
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
            // Rotating a vector is much cheaper than computing a sine for each sample.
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

    /// <summary>
    /// Adds a wave to the clip in short pieces, in which the volume follows the envelope in straight lines.
    /// </summary>
    private ref struct Layer(ClipMaker maker, Envelope envelope, float level, float at)
    {
        private readonly int _count = (int)(envelope.Length * Rate);
        private int _done;
        private int _place = (int)(at * Rate);
        private float _strength = envelope.At(0) * level;

        /// <summary>True while a part of the wave still has to be added.</summary>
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
