using Kelmora.Engine.Sound;

namespace Kelmora.Content.Sounds;

internal static class Loops
{
    /// <summary>Lets a loop begin at its quietest moment near the start: it begins at full volume, and would tick anywhere else.</summary>
    public static AudioClip Turn(AudioClip clip)
    {
        var samples = clip.Samples;
        var start = clip.FindQuietFrame(0) * clip.Channels;
        var turned = new float[samples.Length];
        samples[start..].CopyTo(turned);
        samples[..start].CopyTo(turned.AsSpan(samples.Length - start));
        return new AudioClip(clip.Name, turned, clip.Channels, clip.SampleRate);
    }
}
