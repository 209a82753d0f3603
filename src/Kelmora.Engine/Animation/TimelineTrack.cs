namespace Kelmora.Engine.Animation;

/// <summary>
/// One entry of a timeline: a clip that moves an object, or an object that is shown only for a while.
/// </summary>
public sealed class TimelineTrack
{
    public Transform? Target;
    public float Start;
    public float Length;

    /// <summary>
    /// Null to switch the target's object on for the length of the track, and off before and after it.
    /// </summary>
    public AnimationClip? Clip;
}
