namespace Kelmora.Content.Lands;

/// <summary>A round wood.</summary>
public readonly record struct Wood(Growth Growth, Vector2 Middle, float Radius);
