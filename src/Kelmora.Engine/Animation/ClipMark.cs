namespace Kelmora.Engine.Animation;

/// <summary>A moment of a clip that listeners are told of.</summary>
public readonly record struct ClipMark(float Time, string Name, int Value);
