namespace Kelmora.Engine.Sound;

/// <summary>A sound ready to be played: samples made in code, never changed afterwards.</summary>
public sealed class AudioClip : Asset
{
    /// <summary>Seconds by which a sound can begin later without anybody hearing it.</summary>
    private const float Moment = 0.02f;

    /// <param name="samples">Floats in -1..1; left and right take turns when there are two channels.</param>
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

    /// <summary>Seconds at pitch 1.</summary>
    public float Length => (float)FrameCount / SampleRate;

    public ReadOnlySpan<float> Samples => SampleArray;

    internal float[] SampleArray { get; }

    /// <summary>
    /// A clip that goes round. It is turned so that it begins at its quietest moment near the start: it begins at full volume,
    /// and would tick anywhere else. The samples are its own from now on.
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

    /// <summary>The quietest frame within the first moment after a time; it may lie beyond the end, and comes round.</summary>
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
