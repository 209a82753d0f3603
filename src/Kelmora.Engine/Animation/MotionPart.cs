namespace Kelmora.Engine.Animation;

/// <summary>One clip of a state, and the parameters' values that show it alone.</summary>
internal readonly record struct MotionPart(AnimationClip Clip, Vector2 Place);
