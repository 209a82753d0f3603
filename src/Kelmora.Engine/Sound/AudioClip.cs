namespace Kelmora.Engine.Sound;

/// <summary>A finished sound, made by code. Its samples don't change.</summary>
public sealed class AudioClip : Asset
{
    /// <summary>The seconds by which the start of a sound can be moved without being noticed.</summary>
    private const float Moment = 0.02f;

    /// <param name="samples">Values from -1 to 1; with two channels, left and right ones in turn.</param>
    public AudioClip(string name, float[] samples, int channels = 1, int sampleRate = SoundMixer.SampleRate)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(channels is 1 or 2, true, nameof(channels));
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(sampleRate);
        if (samples.Length < channels || samples.Length % channels != 0)
            throw new ArgumentException("A clip needs at least one whole frame.", nameof(samples));
        Name = name;
        SampleArray = samples;
        Channels = channels;
        SampleRate = sampleRate;
    }

    public int Channels { get; }
    public int SampleRate { get; }
    public int FrameCount => SampleArray.Length / Channels;

    /// <summary>The length in seconds at pitch 1.</summary>
    public float Length => (float)FrameCount / SampleRate;

    public ReadOnlySpan<float> Samples => SampleArray;

    internal float[] SampleArray { get; }

    /// <summary>
    /// Makes a clip for endless playing. Its samples are rotated so that it begins at a quiet moment, because it starts
    /// at full volume and would otherwise click. The clip keeps and changes the given array.
    /// </summary>
    public static AudioClip MakeLoop(string name, float[] samples, int channels = 1, int sampleRate = SoundMixer.SampleRate)
    {
        var clip = new AudioClip(name, samples, channels, sampleRate);
        var start = clip.FindQuietFrame(0) * channels;
        var before = samples[..start];
        samples.AsSpan(start).CopyTo(samples);
        before.CopyTo(samples, samples.Length - start);
        return clip;
    }

    /// <summary>
    /// The quietest frame within 0.02 seconds after a time. A time beyond the end counts on from the beginning.
    /// </summary>
    public int FindQuietFrame(float seconds)
    {
        var first = (int)((long)(MathF.Max(seconds, 0) * SampleRate) % FrameCount);
        var (quietest, least) = (first, float.MaxValue);
        for (var frame = first; frame < Math.Min(first + SampleRate * Moment, FrameCount); frame++)
        {
            var loudness = 0f;
            for (var channel = 0; channel < Channels; channel++)
                loudness += MathF.Abs(SampleArray[frame * Channels + channel]);
            if (loudness < least)
                (quietest, least) = (frame, loudness);
        }
        return quietest;
    }
}
