namespace Kelmora.Input;

/// <summary>How one view turns into another.</summary>
public abstract class CameraTransition
{
    public readonly record struct Configuration(float Aspect, double BeginTime, bool IsReverse)
    {
        public float TimeSinceBegin => (float)(Clock.Now - BeginTime);

        /// <summary>The progress between two moments, 0 to 1. They are given in seconds since the beginning.</summary>
        public float GetLerp(float time0, float time1) => time0 == time1 ? 0 : Scalar.Clamp01((TimeSinceBegin - time0) / (time1 - time0));

        internal float GetProgress(float duration) => duration == 0 ? 0 : Scalar.Clamp01(TimeSinceBegin / duration);
    }

    /// <summary>Moves the first view towards the second; returns true when it has arrived.</summary>
    public abstract bool Apply(ref CameraData camera1, CameraData camera2, Configuration config);
}
