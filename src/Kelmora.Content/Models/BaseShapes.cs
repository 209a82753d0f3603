using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Light that runs over the ground of a base as it wakes. Both shapes are of size 1.</summary>
internal static class BaseShapes
{
    private const int Sides = 36;

    public static Material Surface { get; } = new("Unlit");

    /// <summary>A thin rim with a soft inside.</summary>
    public static Mesh Ring()
    {
        var ring = new ModelMaker { Variation = 0 };
        for (var i = 0; i < Sides; i++)
        {
            Band(ring, i, 0.96f, 1, Palette.Held.WithAlpha(0.9f));
            Band(ring, i, 0.88f, 0.96f, Palette.Held.WithAlpha(0.15f));
        }
        return ring.Build("Ring of light");
    }

    public static Mesh Column()
    {
        var column = new ModelMaker { Variation = 0 };
        column.With(Paint.Lens.WithAlpha(0.4f)).Column(default, 12, 0.5f, 0.7f, 5);
        column.With(Paint.Lens.WithAlpha(0.16f)).Column(default, 12, 0.8f, 1.3f, 5);
        return column.Build("Column of light");
    }

    private static void Band(ModelMaker ring, int side, float inner, float outer, Color colour)
    {
        var (a, b) = (Around(side), Around(side + 1));
        ring.With(colour).Triangle(a * inner, a * outer, b * outer).Triangle(a * inner, b * outer, b * inner);
    }

    private static Vector3 Around(int side)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
        return new(sin, 0, cos);
    }
}
