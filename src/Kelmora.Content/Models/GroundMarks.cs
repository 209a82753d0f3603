using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Templates of the marks that lie on the ground.</summary>
internal static class GroundMarks
{
    private const int Corners = 24;

    // The marks have to be visible from where the player looks down.
    private const float Size = 1.7f;

    private static readonly Color Blue = Color.Lerp(Palette.Squad, Color.White, 0.35f);

    /// <summary>A thin ring.</summary>
    public static SceneObject Ring() => Make("Ring", Ring(Plain(Palette.Held), 0.5f, 0.42f));

    /// <summary>
    /// The mark for a place to which the squad is sent: four arrowheads that point at it, and a dot on it.
    /// </summary>
    public static SceneObject Move()
    {
        var maker = Ring(Plain(Blue), 0.14f, 0);
        for (var i = 0; i < 4; i++)
        {
            maker.At(default, 45 + i * 90, scale: Size);
            Quad(maker, new(0, 0, 0.34f), new(-0.24f, 0, 0.58f), new(-0.24f, 0, 0.78f), new(0, 0, 0.54f));
            Quad(maker, new(0, 0, 0.34f), new(0, 0, 0.54f), new(0.24f, 0, 0.78f), new(0.24f, 0, 0.58f));
        }
        return Make("Move", maker);
    }

    /// <summary>The mark for a thing that the squad is to use: a diamond in a ring.</summary>
    public static SceneObject Interact()
    {
        var maker = Ring(Plain(Palette.Held), 0.8f, 0.7f);
        Quad(maker, new(0, 0, 0.34f), new(0.34f, 0, 0), new(0, 0, -0.34f), new(-0.34f, 0, 0));
        return Make("Interact", maker);
    }

    /// <summary>
    /// The mark for a target that the squad is to attack: a red ring around its feet. Its white edge shows on grass where red does not.
    /// </summary>
    public static SceneObject Attack() => Make("Attack", Ring(Ring(Plain(Palette.Danger), 0.55f, 0.42f).With(Color.White), 0.42f, 0.38f));

    /// <summary>
    /// A square of cells around the middle one, cut finely enough to follow slopes. Its texture begins at the far right corner,
    /// half the cells beyond the middle, and runs back from there.
    /// </summary>
    public static Mesh Grid(int cells)
    {
        var (positions, places, indices) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var row = 0; row <= cells; row++)
            for (var column = 0; column <= cells; column++)
            {
                positions.Add(new(cells / 2 + 0.5f - column, 0, cells / 2 + 0.5f - row));
                places.Add(new Vector2(column, row) / cells);
                var corner = column + row * (cells + 1);
                if (row < cells && column < cells)
                    indices.AddRange([corner, corner + 1, corner + cells + 2, corner, corner + cells + 2, corner + cells + 1]);
            }
        var mesh = new Mesh("Grid");
        mesh.SetPositions(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(positions));
        mesh.SetTexCoords(0, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(places));
        mesh.SetIndices(0, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(indices));
        return mesh;
    }

    private static ModelMaker Plain(Color color) => new ModelMaker { Variation = 0, Color = color }.At(default, scale: Size);

    private static void Quad(ModelMaker maker, Vector3 a, Vector3 b, Vector3 c, Vector3 d) => maker.Triangle(a, b, c).Triangle(a, c, d);

    private static ModelMaker Ring(ModelMaker maker, float outer, float inner)
    {
        for (var i = 0; i < Corners; i++)
        {
            Vector3 a = Around(i), b = Around(i + 1);
            Quad(maker, a * outer, b * outer, b * inner, a * inner);
        }
        return maker;
    }

    private static Vector3 Around(int step)
    {
        var (sin, cos) = MathF.SinCos(step * MathF.Tau / Corners);
        return new(sin, 0, cos);
    }

    private static SceneObject Make(string name, ModelMaker maker)
    {
        var mark = new SceneObject(name);
        mark.Add(new MeshFilter { Mesh = maker.Build(name) });
        mark.Add(new MeshRenderer { Materials = [new Material("GroundMark")], CastShadows = false });
        return mark;
    }
}
