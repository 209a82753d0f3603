using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

internal static class Loops
{
    private const float LongestTurn = 0.02f;

    /// <summary>Lets a loop begin at its quietest moment near the start: it begins at full volume, and would tick anywhere else.</summary>
    public static AudioClip Turn(AudioClip clip)
    {
        var samples = clip.Samples;
        var channels = clip.Channels;
        var (quietest, least) = (0, float.MaxValue);
        for (var frame = 0; frame < Math.Min(clip.SampleRate * LongestTurn, clip.FrameCount); frame++)
        {
            var loudness = 0f;
            for (var channel = 0; channel < channels; channel++)
                loudness += MathF.Abs(samples[frame * channels + channel]);
            if (loudness < least)
                (quietest, least) = (frame, loudness);
        }
        var turned = new float[samples.Length];
        samples[(quietest * channels)..].CopyTo(turned);
        samples[..(quietest * channels)].CopyTo(turned.AsSpan(samples.Length - quietest * channels));
        return new AudioClip(clip.Name, turned, channels, clip.SampleRate);
    }
}
