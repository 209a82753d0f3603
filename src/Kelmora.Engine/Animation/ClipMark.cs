namespace Kelmora.Engine.Animation;

/// <summary>A moment of a clip, in seconds, at which listeners are told its name and value.</summary>
public readonly record struct ClipMark(float Time, string Name, int Value);
