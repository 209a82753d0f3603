namespace Kelmora.Engine.Animation;

/// <summary>A stretch of a timeline: a clip that moves a thing, or a thing that is there only meanwhile.</summary>
public sealed class TimelineTrack
{
    public Transform? Target;
    public float Start;
    public float Length;

    /// <summary>None switches the target's object on for the stretch, and off before and behind it.</summary>
    public AnimationClip? Clip;
}
