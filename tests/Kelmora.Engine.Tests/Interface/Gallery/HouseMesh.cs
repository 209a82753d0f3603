/*
 * Builds the house from coloured quads: four walls, two roof slopes and two gables. Quad appends
 * loose triangles to shared lists, which become the mesh at the end.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>A small low-poly house, about 2 units wide.</summary>
internal static class HouseMesh
{
    private static readonly Color32 Wall = Color32.Hex(0xC9B183);
    private static readonly Color32 Roof = Color32.Hex(0xB0503C);

    public static Mesh Build()
    {
        var positions = new List<Vector3>();
        var colors = new List<Color32>();
        // The corners go round the floor, so corner i and the next one share a wall; the remainder
        // joins corner 3 to corner 0.
        Vector3[] low = [new(-0.8f, -0.9f, -0.8f), new(0.8f, -0.9f, -0.8f), new(0.8f, -0.9f, 0.8f), new(-0.8f, -0.9f, 0.8f)];
        // Walls end at a height of 0.1. The roof above them, at 0.8 from the middle, is at 0.19
        // and so covers their tops.
        var rise = new Vector3(0, 1, 0);
        for (var i = 0; i < 4; i++)
            Quad(low[i], low[i] + rise, low[(i + 1) % 4] + rise, low[(i + 1) % 4], Wall);
        Vector3 left = new(-1, 0, 0), ridge = new(0, 0.95f, 0), back = new(0, 0, 1);
        Quad(left - back, left + back, ridge + back, ridge - back, Roof);
        Quad(ridge - back, ridge + back, -left + back, -left - back, Roof);
        // Repeating the last corner makes a triangle: the second half of the quad has no area.
        Quad(left - back, ridge - back, -left - back, -left - back, Wall);
        Quad(left + back, -left + back, ridge + back, ridge + back, Wall);

        var mesh = new Mesh("House");
        mesh.SetPositions(positions.ToArray());
        mesh.SetColors(colors.ToArray());
        // No vertex is shared between triangles, so the indices just count up, and the normals
        // stay flat on each face.
        var indices = new int[positions.Count];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = i;
        mesh.SetIndices(0, indices);
        mesh.RecalculateNormals();
        return mesh;

        void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color32 color)
        {
            foreach (var corner in new[] { a, b, c, a, c, d })
            {
                positions.Add(corner);
                colors.Add(color);
            }
        }
    }
}
