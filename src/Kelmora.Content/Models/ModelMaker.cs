using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>
/// Builds low-poly meshes out of simple solids: flat faces, colour in the vertices, a little difference from face to
/// face. The same calls with the same seed make the same mesh.
/// </summary>
public sealed class ModelMaker(int seed = 1)
{
    private readonly Random _random = new(seed);
    private readonly List<Vector3> _positions = [];
    private readonly List<Color32> _colors = [];
    private readonly List<int> _indices = [];
    private readonly List<int> _glowing = [];
    private bool _glows;

    /// <summary>The colour of the solids that follow.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>How much lighter or darker one face may be than the next.</summary>
    public float Variation { get; set; } = 0.05f;

    /// <summary>Where the solids that follow are put.</summary>
    public Matrix Place { get; set; } = Matrix.Identity;

    /// <summary>The number of vertices so far.</summary>
    public int VertexCount => _positions.Count;

    public ModelMaker With(Color color, bool glows = false)
    {
        Color = color;
        _glows = glows;
        return this;
    }

    public ModelMaker At(Vector3 position, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1)
    {
        Place = Matrix.Placed(position, Turn.Euler(pitch, yaw, roll), new Vector3(scale));
        return this;
    }

    /// <summary>A box around a centre. Bevelled edges catch the light; a taper draws the top in.</summary>
    public ModelMaker Box(Vector3 centre, Vector3 size, float bevel = 0, float taper = 1)
    {
        var half = size / 2;
        var inner = half - new Vector3(MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z))));
        Span<Vector3> face = stackalloc Vector3[4];
        for (var axis = 0; axis < 3; axis++)
            for (var side = -1; side <= 1; side += 2)
            {
                var (u, v) = ((axis + 1) % 3, (axis + 2) % 3);
                for (var i = 0; i < 4; i++)
                {
                    var corner = Vector3.Zero;
                    corner[axis] = side * half[axis];
                    corner[u] = (i is 0 or 3 ? -1 : 1) * inner[u];
                    corner[v] = (i < 2 ? -1 : 1) * inner[v];
                    face[i] = corner;
                }
                Add(face);
                if (bevel <= 0)
                    continue;
                for (var other = -1; other <= 1; other += 2)
                {
                    // The sloped strip between this face and the next one around.
                    for (var i = 0; i < 4; i++)
                    {
                        var corner = Vector3.Zero;
                        corner[axis] = side * (i < 2 ? half : inner)[axis];
                        corner[u] = other * (i < 2 ? inner : half)[u];
                        corner[v] = (i is 0 or 3 ? -1 : 1) * inner[v];
                        face[i] = corner;
                    }
                    Add(face);
                }
            }

        for (var corner = 0; corner < 8 && bevel > 0; corner++)
        {
            var side = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            for (var axis = 0; axis < 3; axis++)
            {
                face[axis] = side * inner;
                face[axis][axis] = side[axis] * half[axis];
            }
            Add(face[..3]);
        }
        return this;

        void Add(Span<Vector3> points)
        {
            foreach (ref var point in points)
            {
                var share = float.Lerp(1, taper, (point.Y + half.Y) / size.Y);
                point = centre + point * new Vector3(share, 1, share);
            }
            Face(points, centre);
        }
    }

    /// <summary>A column that stands on its foot: a post, a cone, a drum, a hexagonal floor.</summary>
    public ModelMaker Column(Vector3 foot, int sides, float radius, float topRadius, float height, float turn = 0)
    {
        Span<Vector3> bottom = stackalloc Vector3[sides];
        Span<Vector3> top = stackalloc Vector3[sides];
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides + turn * Scalar.ToRadians);
            bottom[i] = foot + new Vector3(sin * radius, 0, cos * radius);
            top[i] = foot + new Vector3(sin * topRadius, height, cos * topRadius);
        }
        var inside = foot + new Vector3(0, height / 2, 0);
        for (var i = 0; i < sides; i++)
        {
            var next = (i + 1) % sides;
            Face([bottom[i], bottom[next], top[next], top[i]], inside);
        }
        Face(bottom, inside);
        Face(top, inside);
        return this;
    }

    /// <summary>A ball of 20 faces, or of 80 with detail 1; rough ones are stones and treetops.</summary>
    public ModelMaker Ball(Vector3 centre, Vector3 radius, int detail = 0, float roughness = 0)
    {
        var faces = new List<(Vector3 A, Vector3 B, Vector3 C)>(Solids.Icosahedron);
        for (; detail > 0; detail--)
        {
            var split = new List<(Vector3, Vector3, Vector3)>(faces.Count * 4);
            foreach (var (a, b, c) in faces)
            {
                var (ab, bc, ca) = ((a + b).Unit(), (b + c).Unit(), (c + a).Unit());
                split.AddRange([(a, ab, ca), (ab, b, bc), (ca, bc, c), (ab, bc, ca)]);
            }
            faces = split;
        }

        // Faces share corners, so each corner needs the same dent in all of them.
        var dents = new Dictionary<(int, int, int), float>();
        foreach (var (a, b, c) in faces)
            Face([Dent(a), Dent(b), Dent(c)], centre);
        return this;

        Vector3 Dent(Vector3 corner)
        {
            var key = ((int)MathF.Round(corner.X * 1000), (int)MathF.Round(corner.Y * 1000), (int)MathF.Round(corner.Z * 1000));
            if (!dents.TryGetValue(key, out var size))
                dents[key] = size = 1 + roughness * (_random.NextSingle() * 2 - 1);
            return centre + corner * radius * size;
        }
    }

    /// <summary>A triangle seen from the side from which its corners run clockwise.</summary>
    public ModelMaker Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        var shade = 1 + Variation * (_random.NextSingle() * 2 - 1);
        Color32 color = (Color * shade).WithAlpha(Color.A);
        foreach (var corner in (ReadOnlySpan<Vector3>)[a, b, c])
        {
            (_glows ? _glowing : _indices).Add(_positions.Count);
            _positions.Add(Place.Point(corner));
            _colors.Add(color);
        }
        return this;
    }

    /// <summary>Builds the mesh. The glowing parts become a second sub-mesh, for a material of their own.</summary>
    public Mesh Build(string name)
    {
        var mesh = new Mesh(name);
        mesh.SetPositions(CollectionsMarshal.AsSpan(_positions));
        mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        mesh.SetIndices(0, CollectionsMarshal.AsSpan(_indices));
        if (_glowing.Count > 0)
            mesh.SetIndices(1, CollectionsMarshal.AsSpan(_glowing));
        mesh.RecalculateNormals();
        return mesh;
    }

    /// <summary>A flat convex face, turned away from a point inside the solid.</summary>
    private void Face(ReadOnlySpan<Vector3> points, Vector3 inside)
    {
        var normal = Vector3.Zero;
        for (var i = 2; i < points.Length; i++)
            normal += Vector3.Cross(points[i - 1] - points[0], points[i] - points[0]);
        var isOutward = Vector3.Dot(normal, points[0] - inside) >= 0;
        for (var i = 2; i < points.Length; i++)
            if (isOutward)
                Triangle(points[0], points[i - 1], points[i]);
            else
                Triangle(points[0], points[i], points[i - 1]);
    }
}
