namespace Kelmora.Engine.Sound;

/// <summary>Where sources send their sound: all of one group get louder and quieter together.</summary>
public sealed class AudioMixerGroup : Asset
{
    internal AudioMixerGroup(AudioMixer mixer, string name) => (Mixer, Name) = (mixer, name);

    public AudioMixer Mixer { get; }

    internal AudioMixerLevel? Level { get; set; }

    /// <summary>What the snapshot before the current one had left of the group when the blend began.</summary>
    internal float BlendFrom { get; set; } = 1;

    internal float OwnGain => Level?.Gain ?? 1;

    internal float GainAt(double time) => Mixer.GainOf(this, time);
}
