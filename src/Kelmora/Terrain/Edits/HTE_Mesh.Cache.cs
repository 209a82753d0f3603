using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>The mesh as it lies in the world, seen from above. It is read again when the mesh or its place has changed.</summary>
public partial class HTE_Mesh
{
    // Triangles of one row go from west to east.
    private const float OrderTilt = 0.001f;

    private Mesh? _mesh;
    private int _hash;

    private NativeArray<Vertex> _vertices;

    /// <summary>Three for each triangle, the lowest triangles on the map first.</summary>
    private NativeArray<int> _indices;

    /// <summary>For the edge that begins at each index, the same edge of the neighbour, or -1 on the outline.</summary>
    private NativeArray<int> _adjacency;
    private Rect _range;

    private void FreeCache()
    {
        _vertices.Dispose();
        _indices.Dispose();
        _adjacency.Dispose();
        _hash = 0;
    }

    private void RequireCache(Mesh source)
    {
        var current = HashCode.Combine(source.InstanceId, source.Version, HashPlace(new Vector3(0.1f, 0.2f, 0.3f)));
        if (current == _hash && _vertices.IsCreated && _mesh is not null)
            return;

        _hash = current;
        _mesh = source;
        ReadVertices(source);

        var indices = new List<int>();
        if (source.SubMeshCount > 0)
            source.GetIndices(0, indices);

        _indices = new NativeArray<int>(SortTriangles(indices));
        _adjacency = new NativeArray<int>(JoinEdges(_indices.AsSpan()));
    }

    private void ReadVertices(Mesh source)
    {
        var range = Rect.FromMinMax(10_000, 10_000, -10_000, -10_000);
        var colors = source.Colors;
        var vertices = new Vertex[source.VertexCount];
        for (var i = 0; i < vertices.Length; i++)
        {
            var world = Transform.PointToWorld(source.Positions[i]);
            vertices[i] = new Vertex(world.XZ(), world.Y, i < colors.Length ? colors[i].A / 255f : 1);
            range = range.ExpandToInclude(world.XZ());
        }

        _vertices = new NativeArray<Vertex>(vertices);
        _range = range;
    }

    /// <summary>Leaves out triangles that do not face up, and puts the rest in the order in which rows of cells meet them.</summary>
    private int[] SortTriangles(List<int> indices)
    {
        var triangles = new List<(float Lowest, int First)>();
        for (var i = 0; i + 2 < indices.Count; i += 3)
        {
            Vector2 a = _vertices[indices[i]].Position2, b = _vertices[indices[i + 1]].Position2, c = _vertices[indices[i + 2]].Position2;
            if ((b - a).Cross(c - a) < 0)
                triangles.Add((MathF.Min(GetOrder(a), MathF.Min(GetOrder(b), GetOrder(c))), i));
        }

        triangles.Sort();
        var sorted = new int[triangles.Count * 3];
        for (var i = 0; i < triangles.Count; i++)
            indices.CopyTo(triangles[i].First, sorted, i * 3, 3);

        return sorted;

        static float GetOrder(Vector2 place) => place.Y + OrderTilt * place.X;
    }

    private static int[] JoinEdges(ReadOnlySpan<int> indices)
    {
        var adjacency = new int[indices.Length];
        Array.Fill(adjacency, -1);
        var open = new Dictionary<(int, int), int>(indices.Length);
        for (var i = 0; i < indices.Length; i++)
        {
            int from = indices[i], to = indices[i % 3 == 2 ? i - 2 : i + 1];
            var edge = (Math.Min(from, to), Math.Max(from, to));
            if (open.Remove(edge, out var twin))
                (adjacency[i], adjacency[twin]) = (twin, i);
            else
                open.Add(edge, i);
        }

        return adjacency;
    }

    /// <param name="Position2">The place on the ground.</param>
    private readonly record struct Vertex(Vector2 Position2, float Height, float Opacity);
}
