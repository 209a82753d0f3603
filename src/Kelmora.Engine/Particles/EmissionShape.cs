namespace Kelmora.Engine.Particles;

public enum EmissionShapeKind { Box, Circle, Sphere }

/// <summary>Where around their system particles appear.</summary>
/// <param name="RadiusThickness">How far a circle's ring reaches inward from the radius.</param>
/// <param name="Arc">The part of a circle's turn that emits, 0 to 1.</param>
public readonly record struct EmissionShape(
    EmissionShapeKind Kind, float Radius, float RadiusThickness, float Arc, Vector3 Position, Vector3 Scale);
