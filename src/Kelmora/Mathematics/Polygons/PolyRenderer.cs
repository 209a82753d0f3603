/*
 * Turns an outline into a flat mesh that uses only the outline's own vertices, so index i of the
 * mesh is entry i of the outline. UpdateMesh measures the bounds, derives positions and texture
 * coordinates, cuts the outline into triangles and writes all of it to the mesh of the object.
 * Nothing here calls it when the outline is edited, so the caller has to.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>Fills an outline with triangles, as the mesh of its object.</summary>
public class PolyRenderer : Component
{
    /// <summary>How texture coordinates are laid over the shape.</summary>
    public enum TexcoordModes
    {
        RadialIn = 0,
        RadialOut = 1,
        Planar = 2,
    }

    /// <summary>The outline in the local x/y plane, clockwise.</summary>
    public Vector2[] Vertices = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)];

    public TexcoordModes TexcoordMode;
    public bool UseShader;

    public Rect GetBounds()
    {
        // Starts inside out, so that the first vertex near the origin sets both sides. An empty
        // outline returns this rectangle unchanged.
        Rect bounds = new(1000, 1000, -2000, -2000);
        foreach (var vertex in Vertices)
            bounds = bounds.ExpandToInclude(vertex);
        return bounds;
    }

    public void UpdateMesh()
    {
        var bounds = GetBounds();
        var positions = new Vector3[Vertices.Length];
        var texcoords = new Vector2[Vertices.Length];
        for (var i = 0; i < Vertices.Length; i++)
        {
            positions[i] = new Vector3(Vertices[i], 0);
            texcoords[i] = bounds.Unlerp(Vertices[i]);
        }

        var mesh = this.RequireMesh("Polygon");
        // Removes the old indices first, as they could point past the end of a shorter outline.
        mesh.Clear();
        mesh.SetPositions(positions);
        mesh.SetTexCoords(0, texcoords);
        mesh.SetIndices(0, Triangulate(Vertices).ToArray());
        mesh.RecalculateBounds();
    }

    public override int GetHashCode()
    {
        var hash = 0;
        // A sum ignores order: the same vertices in another sequence give the same hash.
        foreach (var vertex in Vertices)
            hash = unchecked(hash + Polygon2DBase.HashOf(vertex));
        return hash;
    }

    /// <summary>Divides an outline into triangles by cutting off its widest corner until none is left.</summary>
    private static List<int> Triangulate(Vector2[] vertices)
    {
        List<int> triangles = [], remaining = [];
        for (var i = 0; i < vertices.Length; i++)
            remaining.Add(i);

        while (remaining.Count > 2)
        {
            float best = 0;
            var chosen = -1;
            for (var q = 0; q < remaining.Count; q++)
            {
                var height = MeasureEar(vertices, remaining, q);
                // A height of 0 is still accepted, so a flat or blocked corner is cut when no
                // better one exists. Among equals the last wins.
                if (height < best)
                    continue;
                best = height;
                chosen = q;
            }

            // Reached when all corners turn left, as in a square that runs counter-clockwise. The
            // triangles found so far are still returned.
            if (chosen < 0)
            {
                Log.Error($"Unable to find vertex, {remaining.Count} verts left");
                break;
            }

            // Cuts off the middle vertex and keeps the clockwise order. The default square gives
            // 3, 0, 1 and then 3, 1, 2.
            triangles.Add(remaining[chosen]);
            triangles.Add(remaining[(chosen + 1) % remaining.Count]);
            triangles.Add(remaining[(chosen + 2) % remaining.Count]);
            remaining.RemoveAt((chosen + 1) % remaining.Count);
        }

        return triangles;
    }

    // Measures the triangle of three neighbouring vertices: above 0 for a right turn, 0 when another vertex lies in it.
    private static float MeasureEar(Vector2[] vertices, List<int> remaining, int q)
    {
        var count = remaining.Count;
        Vector2 b = vertices[remaining[q]], d = vertices[remaining[(q + 1) % count]], e = vertices[remaining[(q + 2) % count]];
        // Twice the area of the triangle, negative for a left turn.
        var height = -(d - b).Cross(e - d);
        for (var other = 3; other < count && height >= 0; other++)
        {
            var point = vertices[remaining[(q + other) % count]];
            if (IsRight(b, d, point) && IsRight(d, e, point) && IsRight(e, b, point))
                return 0;
        }

        return height;

        // Strict, so a vertex on an edge does not block the corner.
        static bool IsRight(Vector2 from, Vector2 to, Vector2 point) => (to - from).Cross(point - from) < 0;
    }
}
