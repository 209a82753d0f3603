namespace Kelmora.Content.Lands;

/// <summary>Trees around a middle.</summary>
public readonly record struct Wood(Growth Growth, Vector2 Middle, float Radius);
