namespace Kelmora.Engine.Animation;

/// <summary>What an animator's layer is doing now.</summary>
internal struct AnimatorLayer
{
    public float Weight;
    public MotionState? State;

    /// <summary>The way through the state, 1 at the end of the first round.</summary>
    public double Time;

    /// <summary>Seconds in the state, and some before it. Clips that stand go by them beside others that walk.</summary>
    public double Seconds;

    /// <summary>Up to here the clips' marks were told; before 0 right after a start.</summary>
    public double Told;

    /// <summary>The state that fades out; its picture stands still meanwhile.</summary>
    public MotionState? Last;
    public double LastTime;
    public float Faded;
    public float FadeSeconds;

    public readonly bool IsFading => Last is not null;
}
