namespace Kelmora.Engine.Particles;

public enum EmissionShapeKind { Box, Circle, Sphere }

/// <summary>The shape around a particle system in which its particles appear.</summary>
/// <param name="RadiusThickness">For a circle: how far the ring reaches inward from the radius.</param>
/// <param name="Arc">For a circle: the share of the full turn in which particles appear, 0 to 1.</param>
public readonly record struct EmissionShape(
    EmissionShapeKind Kind, float Radius, float RadiusThickness, float Arc, Vector3 Position, Vector3 Scale)
{
    public static EmissionShape Box(Vector3 size) => new(EmissionShapeKind.Box, 0, 0, 1, default, size);
    public static EmissionShape Ball(float radius) => new(EmissionShapeKind.Sphere, radius, 0, 1, default, Vector3.One);

    /// <summary>An upright ring that faces forward.</summary>
    public static EmissionShape Ring(float radius, float thickness) => new(EmissionShapeKind.Circle, radius, thickness, 1, default, Vector3.One);

    /// <summary>A random point of the shape, in the system's own space.</summary>
    public Vector3 Pick()
    {
        var point = Kind switch
        {
            EmissionShapeKind.Circle => InRing(),
            EmissionShapeKind.Sphere => Chance.InSphere() * Radius,
            _ => new Vector3(Chance.Float(), Chance.Float(), Chance.Float()) - new Vector3(0.5f),
        };
        return point * Scale + Position;
    }

    private Vector3 InRing()
    {
        if (Radius == 0)
            return Vector3.Zero;
        var (sin, cos) = MathF.SinCos(Arc * Chance.Float() * MathF.Tau);
        var inner = (Radius - RadiusThickness) / Radius;
        var distance = Radius * MathF.Sqrt(inner * inner + (1 - inner * inner) * Chance.Float());
        return new Vector3(sin * distance, cos * distance, 0);
    }
}
