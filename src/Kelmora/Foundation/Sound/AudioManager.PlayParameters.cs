namespace Kelmora.Foundation;

public partial class AudioManager
{
    /// <summary>How one play sounds.</summary>
    public struct PlayParameters(float volume, float pitch = 1, float delay = 0)
    {
        public static readonly PlayParameters Default = new(1);

        /// <summary>Off when the caller will steer the sound.</summary>
        public bool EnableOneShot = true;

        public float Volume = volume;
        public float Pitch = pitch;

        /// <summary>Seconds.</summary>
        public float Delay = delay;

        public bool Looping = false;

        /// <summary>Where the sound comes from; without a place it is heard alike everywhere.</summary>
        public Vector3? Position = null;

        public readonly bool CanOneShot => EnableOneShot && Position is null && Delay == 0;
    }
}
