namespace Kelmora.Engine.Sound;

/// <summary>One balance of the groups, for one situation of the game.</summary>
public sealed class AudioMixerSnapshot : Asset
{
    internal AudioMixerSnapshot(AudioMixer mixer, string name) => (Mixer, Name) = (mixer, name);

    public AudioMixer Mixer { get; }

    internal Dictionary<AudioMixerGroup, float> Gains { get; } = [];

    /// <summary>Brings this balance into force over some seconds of the mixer's own time; 0 is at once.</summary>
    public void TransitionTo(float seconds) => Mixer.Blend(this, seconds);
}
