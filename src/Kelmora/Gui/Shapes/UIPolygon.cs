using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A filled polygon, which can reach beyond its rectangle. Its points run counter-clockwise.</summary>
public sealed class UIPolygon : Graphic
{
    private const float Farthest = 1000;

    /// <summary>
    /// The points. On each axis, 0 to 1 is a fraction of the rectangle. A value below 0 is a distance from the lower
    /// edge, in units, and one above 1 is 1 more than the distance from the upper edge. After writing into the array,
    /// call <see cref="Graphic.MarkMesh"/>.
    /// </summary>
    public Vector2[] Vertices = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];

    private Vector2[] _processedVertices = [];

    public override int GetHashCode()
    {
        var hash = 0;
        foreach (var point in Vertices)
            hash += point.X.GetHashCode() ^ point.Y.GetHashCode() << 2;
        return hash;
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        _processedVertices = Array.ConvertAll(Vertices, point => new Vector2(
            Place(point.X, rect.XMin, rect.XMax), Place(point.Y, rect.YMin, rect.YMax)));
        var bounds = Rect.FromMinMax(Farthest, Farthest, -Farthest, -Farthest);
        foreach (var point in _processedVertices)
            bounds = bounds.ExpandToInclude(point);
        foreach (var point in _processedVertices)
            mesh.AddVertex(point, Color, bounds.Unlerp(point));
        CutEars(mesh);
    }

    private static float Place(float value, float min, float max) => value < 0 ? min + value : value < 1 ? min + value * (max - min) : max + value - 1;

    private void CutEars(GraphicMesh mesh)
    {
        var left = new List<int>(_processedVertices.Length);
        for (var i = 0; i < _processedVertices.Length; i++)
            left.Add(i);
        while (left.Count > 2)
        {
            var (best, ear) = (0f, -1);
            for (var i = 0; i < left.Count; i++)
            {
                var (a, b, c) = Corner(left, i);
                var turn = Cross(b - a, c - b);
                if (turn < best)
                    continue;
                if (left.Count > 3 && HoldsAnother(left, i, a, b, c))
                    turn = 0;
                if (turn >= best)
                    (best, ear) = (turn, i);
            }
            if (ear < 0)
            {
                Log.Error($"Unable to find vertex, {left.Count} verts left");
                return;
            }
            mesh.AddTriangle(left[ear], left[(ear + 1) % left.Count], left[(ear + 2) % left.Count]);
            left.RemoveAt((ear + 1) % left.Count);
        }
    }

    private (Vector2 A, Vector2 B, Vector2 C) Corner(List<int> left, int at) =>
        (_processedVertices[left[at]], _processedVertices[left[(at + 1) % left.Count]], _processedVertices[left[(at + 2) % left.Count]]);

    private bool HoldsAnother(List<int> left, int corner, Vector2 a, Vector2 b, Vector2 c)
    {
        for (var i = 3; i < left.Count; i++)
        {
            var point = _processedVertices[left[(corner + i) % left.Count]];
            // A point on the cut counts as well. Otherwise the rest could have no corner that can be cut off.
            if (Cross(b - a, point - a) > 0 && Cross(c - b, point - b) > 0 && Cross(a - c, point - c) >= 0)
                return true;
        }
        return false;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
