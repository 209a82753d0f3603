namespace Kelmora.Engine.Sound;

/// <summary>A group of sounds whose volume is controlled together.</summary>
public sealed class AudioMixerGroup : Asset
{
    internal AudioMixerGroup(AudioMixer mixer, string name)
    {
        Mixer = mixer;
        Name = name;
    }

    public AudioMixer Mixer { get; }

    internal AudioMixerLevel? Level { get; set; }

    /// <summary>The factor that snapshots gave to the group's volume when the present transition began.</summary>
    internal float BlendFrom { get; set; } = 1;

    internal float OwnGain => Level?.Gain ?? 1;

    internal float GainAt(double time) => Mixer.GainOf(this, time);
}
