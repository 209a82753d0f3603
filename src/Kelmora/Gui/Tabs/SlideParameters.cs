namespace Kelmora.Gui;

/// <summary>Where something slides, in its own sizes, and for how long.</summary>
public record struct SlideParameters(Vector2 Direction, float Duration);
