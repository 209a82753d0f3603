namespace Kelmora.Engine.Animation;

/// <summary>
/// One clip of a state, and the values of the state's two parameters at which only this clip is seen.
/// </summary>
internal readonly record struct MotionPart(AnimationClip Clip, Vector2 Place);
