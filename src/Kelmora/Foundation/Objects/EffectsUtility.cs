using Kelmora.Engine.Particles;

namespace Kelmora.Foundation;

public static class EffectsUtility
{
    /// <summary>A point where the system might emit next, in its own space.</summary>
    public static Vector3 GenerateLocalInstancePosition(IParticleSystem system)
    {
        var shape = system.Shape;
        var point = shape.Kind switch
        {
            EmissionShapeKind.Circle => InRing(shape),
            EmissionShapeKind.Sphere => Chance.InSphere() * shape.Radius,
            _ => new Vector3(Chance.Float(), Chance.Float(), Chance.Float()) - new Vector3(0.5f),
        };
        return point * shape.Scale + shape.Position;
    }

    private static Vector3 InRing(in EmissionShape shape)
    {
        if (shape.Radius == 0)
            return Vector3.Zero;
        var (sin, cos) = MathF.SinCos(shape.Arc * Chance.Float() * MathF.Tau);
        var inner = (shape.Radius - shape.RadiusThickness) / shape.Radius;
        var distance = shape.Radius * MathF.Sqrt(inner * inner + (1 - inner * inner) * Chance.Float());
        return new Vector3(sin * distance, cos * distance, 0);
    }
}
