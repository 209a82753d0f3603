using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A rectangle with a radius for each corner, and optionally a border.</summary>
public sealed class UIRoundedRectangle : SpriteShape
{
    private const int Corners = 4;

    [Authored]
    public int Segments { get; set => Change(ref field, value); } = 8;

    /// <summary>
    /// The radii: top right, bottom right, bottom left, top left. After writing into the array, call <see
    /// cref="Graphic.MarkMesh"/>.
    /// </summary>
    public float[] CornerRadii = [30, 30, 30, 30];

    /// <summary>True to draw only the areas that the rounding cuts off.</summary>
    [Authored]
    public bool Invert { get; set => Change(ref field, value); }

    [Authored]
    public bool Fill { get; set => Change(ref field, value); } = true;

    /// <summary>The width of the border along the outline. It lies outside, or with a negative width inside.</summary>
    [Authored]
    public float BorderWidth { get; set => Change(ref field, value); }

    /// <summary>How much further right a point lies for each unit that it lies higher.</summary>
    [Authored]
    public float Skew { get; set => Change(ref field, value); }

    /// <summary>Moves the sprite along the border.</summary>
    [Authored]
    public Vector2 UVOffset { get; set => Change(ref field, value); }

    public void SetRadiiUniform(float radius)
    {
        var isNew = false;
        foreach (ref var own in CornerRadii.AsSpan())
        {
            isNew |= own != radius;
            own = radius;
        }
        if (isNew)
            MarkMesh();
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        var tex = FindTexRect(default);
        if (Fill)
            AddFill(mesh, rect, tex);
        if (BorderWidth != 0)
            AddBorder(mesh, rect, tex);
    }

    private void AddFill(GraphicMesh mesh, Rect rect, Rect tex)
    {
        for (var i = 0; i < Corners; i++)
        {
            var radius = CornerRadii[i];
            var first = mesh.VertexCount;
            if (radius <= 0 ? !Invert : Invert)
                Add(mesh, rect, tex, CornerAt(rect, i));
            if (radius <= 0)
                continue;
            for (var j = 0; j < Segments; j++)
                Add(mesh, rect, tex, ArcPoint(rect, i, j, out _));
            if (!Invert)
                continue;
            for (var k = first + 2; k < mesh.VertexCount; k++)
                mesh.AddTriangle(first, k - 1, k);
        }
        if (Invert)
            return;
        for (var k = 2; k < mesh.VertexCount; k++)
            mesh.AddTriangle(0, k - 1, k);
    }

    private void Add(GraphicMesh mesh, Rect rect, Rect tex, Vector2 at) =>
        mesh.AddVertex(Skewed(at), Color, tex.Lerp(rect.Unlerp(Skewed(at))));

    private void AddBorder(GraphicMesh mesh, Rect rect, Rect tex)
    {
        var perimeter = 0f;
        for (var i = 0; i < Corners; i++)
            perimeter += CornerRadii[i] * MathF.PI / 2 + SideAfter(rect, i) - 2 * CornerRadii[i];
        if (sprite is { Size: { X: > 0, Y: > 0 } size })
            perimeter = MathF.Max(perimeter, size.X / size.Y * MathF.Abs(BorderWidth));

        var first = mesh.VertexCount;
        var along = 0f;
        for (var i = 0; i < Corners; i++)
        {
            var radius = CornerRadii[i];
            for (var j = 0; radius > 0 && j < Segments; j++)
            {
                var at = ArcPoint(rect, i, j, out var outwards);
                var u = perimeter > 0 ? MathF.Abs(2 * along / perimeter - 1) : 0;
                for (var edge = 0; edge < 2; edge++)
                    mesh.AddVertex(Skewed(at + outwards * BorderWidth * edge), Color, UVOffset + new Vector2(tex.LerpX(u), tex.LerpY(edge)));
                along += radius / Segments * MathF.PI / 2;
            }
            along += MathF.Max(SideAfter(rect, i) - 2 * radius, 0);
        }

        var count = mesh.VertexCount - first;
        for (var k = 0; k < count; k += 2)
        {
            var next = (k + 2) % count;
            mesh.AddTriangle(first + k, first + k + 1, first + next + 1);
            mesh.AddTriangle(first + k, first + next + 1, first + next);
        }
    }

    private Vector2 Skewed(Vector2 at) => new(at.X + at.Y * Skew, at.Y);

    /// <summary>
    /// A point of a corner's arc, before the skew. When two radii don't fit on a side, their arcs are shortened.
    /// </summary>
    private Vector2 ArcPoint(Rect rect, int corner, int step, out Vector2 outwards)
    {
        var radius = CornerRadii[corner];
        var start = Trim(SideAfter(rect, corner + 1), CornerRadii[(corner + Corners - 1) % Corners] + radius);
        var end = 1 - Trim(SideAfter(rect, corner), radius + CornerRadii[(corner + 1) % Corners]);
        var along = Segments > 1 ? (float)step / (Segments - 1) : 0;
        outwards = PointAt((corner + start + (end - start) * along) * MathF.PI / 2);
        return CornerAt(rect, corner) + radius * (outwards - SignsOf(corner));
    }

    private static float Trim(float side, float radii)
    {
        const float quarterTurn = 1.57f;
        return side < radii ? Scalar.Clamp01(MathF.Asin(1 - side / radii) / quarterTurn) : 0;
    }

    /// <summary>The side that leads from a corner to the next one, clockwise.</summary>
    private static float SideAfter(Rect rect, int corner) => corner % 2 == 0 ? rect.Height : rect.Width;

    private static Vector2 SignsOf(int corner) => new(corner < 2 ? 1 : -1, corner is 0 or 3 ? 1 : -1);

    private static Vector2 CornerAt(Rect rect, int corner) => new(corner < 2 ? rect.XMax : rect.XMin, corner is 0 or 3 ? rect.YMax : rect.YMin);
}
