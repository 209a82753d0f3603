using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The flat shapes that effects are made of, in the plane of x and y and about 1 in size.</summary>
internal static class FlatForms
{
    /// <summary>A star with a heart of another colour.</summary>
    public static Mesh Star(Color points, Color heart, int count = 5, float heartSize = 0.36f)
    {
        var maker = Plain().With(points);
        for (var i = 0; i < count; i++)
            maker.Triangle(Around(i - 0.5f, count, heartSize * 0.5f), Around(i, count, 0.5f), Around(i + 0.5f, count, heartSize * 0.5f));
        return Disc(maker.With(heart), count * 2, heartSize * 0.5f).Build("Star");
    }

    /// <summary>A disc, which looks like a ball from any side.</summary>
    public static Mesh Ball(int corners = 6) => Disc(Plain().With(Color.White), corners, 0.5f).Build("Ball");

    /// <summary>A disc that is dense in the middle and fades to nothing at its edge.</summary>
    public static Mesh Puff(int corners = 14)
    {
        var (positions, colors, indices) = (new Vector3[corners + 1], new Color32[corners + 1], new int[corners * 3]);
        colors[corners] = Color.White;
        for (var i = 0; i < corners; i++)
        {
            (positions[i], colors[i]) = (Around(i, corners, 0.5f), Color.White.WithAlpha(0));
            indices[i * 3] = corners;
            indices[i * 3 + 1] = i;
            indices[i * 3 + 2] = (i + 1) % corners;
        }
        var mesh = new Mesh("Puff");
        mesh.SetPositions(positions);
        mesh.SetColors(colors);
        mesh.SetIndices(0, indices);
        return mesh;
    }

    public static Mesh Ring(float width, int corners = 18)
    {
        var maker = Plain().With(Color.White);
        for (var i = 0; i < corners; i++)
        {
            var (a, b) = (Around(i, corners, 0.5f), Around(i + 1, corners, 0.5f));
            var (c, d) = (a * (1 - 2 * width), b * (1 - 2 * width));
            maker.Triangle(a, b, d).Triangle(a, d, c);
        }
        return maker.Build("Ring");
    }

    /// <summary>A dandelion's seed: hairs on a stalk.</summary>
    public static Mesh Seed()
    {
        const int hairs = 5;
        var maker = Plain().With(Color.White);
        Line(maker, new(0, -0.5f, 0), new(0, 0.1f, 0), 0.045f);
        for (var i = 0; i < hairs; i++)
        {
            var (sin, cos) = MathF.SinCos((i - 2) * 50 * Scalar.ToRadians);
            Line(maker, new(0, 0.1f, 0), new(sin * 0.4f, 0.1f + cos * 0.4f, 0), 0.05f);
        }
        return maker.Build("Seed");
    }

    private static ModelMaker Plain() => new() { Variation = 0 };

    private static ModelMaker Disc(ModelMaker maker, int corners, float radius)
    {
        for (var i = 2; i < corners; i++)
            maker.Triangle(Around(0, corners, radius), Around(i - 1, corners, radius), Around(i, corners, radius));
        return maker;
    }

    private static void Line(ModelMaker maker, Vector3 from, Vector3 to, float width)
    {
        var way = (to - from).Unit();
        var side = new Vector3(way.Y, -way.X, 0) * (width / 2);
        maker.Triangle(from - side, to - side, to + side).Triangle(from - side, to + side, from + side);
    }

    private static Vector3 Around(float step, int steps, float radius)
    {
        var (sin, cos) = MathF.SinCos(step / steps * MathF.Tau);
        return new(sin * radius, cos * radius, 0);
    }
}
