using Kelmora.Engine.Sound;

namespace Kelmora.Foundation;

public partial class AudioManager
{
    /// <summary>
    /// The audio sources of one mixer group. A new one is created only when all others are in use. Vacant and active
    /// sources are listed by their index.
    /// </summary>
    public sealed class MixerSources(AudioMixerGroup? mixer)
    {
        public AudioMixerGroup? Mixer { get; } = mixer;
        public List<SourceInstance> Sources { get; } = [];
        public Stack<int> VacantSources { get; } = [];
        public List<int> ActiveSources { get; } = [];

        /// <summary>The number of sounds that have been played so far.</summary>
        public int PlayCount { get; internal set; }
    }

    public sealed class SourceInstance(AudioSource source)
    {
        public AudioSource Source { get; } = source;

        /// <summary>Counts the plays of this source, so that a handle of an earlier play can be recognised.</summary>
        public int PlayCounter { get; internal set; }

        /// <summary>The change of the volume per second; 0 when the sound doesn't fade.</summary>
        public float VolumeChangeRate { get; internal set; }

        internal Action? OnComplete { get; set; }
    }
}
