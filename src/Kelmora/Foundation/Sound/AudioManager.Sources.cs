using Kelmora.Engine.Sound;

namespace Kelmora.Foundation;

public partial class AudioManager
{
    /// <summary>The sources of one mixer group, by their number; there are as many as ever sounded at once.</summary>
    public sealed class MixerSources(AudioMixerGroup? mixer)
    {
        public AudioMixerGroup? Mixer { get; } = mixer;
        public List<SourceInstance> Sources { get; } = [];
        public Stack<int> VacantSources { get; } = [];
        public List<int> ActiveSources { get; } = [];

        /// <summary>How many sounds have begun.</summary>
        public int PlayCount { get; internal set; }
    }

    public sealed class SourceInstance(AudioSource source)
    {
        public AudioSource Source { get; } = source;

        /// <summary>Tells the plays of the source apart.</summary>
        public int PlayCounter { get; internal set; }

        /// <summary>Volume a second; 0 when nothing fades.</summary>
        public float VolumeChangeRate { get; internal set; }

        internal Action? OnComplete { get; set; }
    }
}
