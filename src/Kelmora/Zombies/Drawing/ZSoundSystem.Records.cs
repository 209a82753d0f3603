using Kelmora.Foundation;

namespace Kelmora.Zombies;

public partial class ZSoundSystem
{
    /// <summary>All zombies in view that have the same behaviour, taken together.</summary>
    public struct FuzzyLocation
    {
        /// <summary>The middle of the zombies.</summary>
        public Vector3 Position;

        public Vector3 Position2;
        public float Deviation;

        /// <summary>The sum of how well each zombie is seen.</summary>
        public float Intensity;

        public int Count;
    }

    /// <summary>A sound that is played for one group.</summary>
    public struct SoundChannel
    {
        public static readonly SoundChannel Silent = new() { BehaviourId = -1 };

        public int BehaviourId;
        public AudioManager.PlayInstance SoundPlay;
    }
}
