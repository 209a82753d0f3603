namespace Kelmora.Engine.Sound;

/// <summary>Volumes of the groups for one situation of the game.</summary>
public sealed class AudioMixerSnapshot : Asset
{
    internal AudioMixerSnapshot(AudioMixer mixer, string name)
    {
        Mixer = mixer;
        Name = name;
    }

    public AudioMixer Mixer { get; }

    internal Dictionary<AudioMixerGroup, float> Gains { get; } = [];

    /// <summary>Changes to these volumes over some seconds of <see cref="Audio.Time"/>; 0 for at once.</summary>
    public void TransitionTo(float seconds) => Mixer.Blend(this, seconds);
}
