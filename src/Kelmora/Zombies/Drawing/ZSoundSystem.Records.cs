using Kelmora.Foundation;

namespace Kelmora.Zombies;

public partial class ZSoundSystem
{
    /// <summary>All zombies in view that do the same thing, as one.</summary>
    public struct FuzzyLocation
    {
        /// <summary>Their middle.</summary>
        public Vector3 Position;

        public Vector3 Position2;
        public float Deviation;

        /// <summary>How much of them is seen.</summary>
        public float Intensity;

        public int Count;
    }

    /// <summary>One sound, for one group.</summary>
    public struct SoundChannel
    {
        public static readonly SoundChannel Silent = new() { BehaviourId = -1 };

        public int BehaviourId;
        public AudioManager.PlayInstance SoundPlay;
    }
}
