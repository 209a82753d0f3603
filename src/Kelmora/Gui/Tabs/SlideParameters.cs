namespace Kelmora.Gui;

/// <summary>The direction in which something slides, in lengths of its own size, and the duration in seconds.</summary>
public record struct SlideParameters(Vector2 Direction, float Duration);
