using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The light that runs over the ground of a base when it is lit. Both shapes are of size 1.</summary>
internal static class BaseShapes
{
    private const int Sides = 36;
    private const float ColumnHeight = 7;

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

    /// <summary>A column of light that fades towards its top.</summary>
    public static Mesh Column()
    {
        var column = new ModelMaker { Variation = 0 };
        Shaft(column.With(Paint.Lens.WithAlpha(0.4f)), 0.5f, 0.7f);
        Shaft(column.With(Paint.Lens.WithAlpha(0.16f)), 0.8f, 1.3f);
        var mesh = column.Build("Column of light");
        var colours = mesh.Colors.ToArray();
        for (var i = 0; i < colours.Length; i++)
            if (mesh.Positions[i].Y >= ColumnHeight)
                colours[i] = colours[i] with { A = 0 };
        mesh.SetColors(colours);
        return mesh;
    }

    /// <summary>Adds a shaft of light without a lid, in two storeys: the upper one thins out.</summary>
    private static void Shaft(ModelMaker column, float radius, float topRadius)
    {
        ReadOnlySpan<float> heights = [0, ColumnHeight * 0.4f, ColumnHeight];
        for (var storey = 0; storey < 2; storey++)
            for (var side = 0; side < Sides; side++)
            {
                var (low, high) = (heights[storey], heights[storey + 1]);
                var (a, b, c, d) = (At(side, low), At(side + 1, low), At(side + 1, high), At(side, high));
                column.Triangle(a, b, c).Triangle(a, c, d);
            }

        Vector3 At(int side, float height) => Around(side) * float.Lerp(radius, topRadius, height / ColumnHeight) + new Vector3(0, height, 0);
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
