namespace Kelmora.Engine.Animation;

/// <summary>The present state of one layer of an animator.</summary>
internal struct AnimatorLayer
{
    public float Weight;
    public MotionState? State;

    /// <summary>How many rounds of the state have been played: 1 at the end of the first round.</summary>
    public double Time;

    /// <summary>
    /// Seconds in this state, plus the start time that differs from figure to figure. Standing clips follow this time
    /// when they are blended with walking ones.
    /// </summary>
    public double Seconds;

    /// <summary>
    /// The value of <see cref="Time"/> up to which listeners were told of the clips' marks; negative right after a
    /// start.
    /// </summary>
    public double Told;

    /// <summary>The state that is fading out, or null. Its pose doesn't move meanwhile.</summary>
    public MotionState? Last;
    public double LastTime;
    public float Faded;
    public float FadeSeconds;

    public readonly bool IsFading => Last is not null;
}
