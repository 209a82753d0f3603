namespace Kelmora.Input;

/// <summary>A shape that a ray met.</summary>
public readonly record struct PickHit(Component Collider, float Distance);
