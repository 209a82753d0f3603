namespace Kelmora.Foundation;

public partial class AudioManager
{
    /// <summary>The volume, pitch, delay and position of one play of a sound.</summary>
    public struct PlayParameters(float volume, float pitch = 1, float delay = 0)
    {
        public static readonly PlayParameters Default = new(1);

        /// <summary>False when the caller wants to control the sound while it plays.</summary>
        public bool EnableOneShot = true;

        public float Volume = volume;
        public float Pitch = pitch;

        /// <summary>Seconds before the sound starts.</summary>
        public float Delay = delay;

        public bool Looping = false;

        /// <summary>The position of the sound in the world; null when it is equally loud everywhere.</summary>
        public Vector3? Position = null;

        public readonly bool CanOneShot => EnableOneShot && Position is null && Delay == 0;
    }
}
