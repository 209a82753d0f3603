namespace Kelmora.Engine.Sound;

/// <summary>A sound ready to be played: samples made in code, never changed afterwards.</summary>
public sealed class AudioClip : Asset
{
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
}
