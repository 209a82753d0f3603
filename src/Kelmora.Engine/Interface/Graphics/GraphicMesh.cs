using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// The shapes of a graphic, in its own space. They are kept until the graphic fills the mesh again. Each vertex has
/// what interface shaders read: position, colour and two texture coordinates.
/// </summary>
public sealed class GraphicMesh
{
    private readonly List<Vector3> _positions = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Vector4> _texCoords = [];
    private readonly List<Vector4> _secondTexCoords = [];
    private readonly List<int> _indices = [];

    public int VertexCount => _positions.Count;

    /// <summary>The positions of the vertices. They can also be changed, until the mesh is next filled.</summary>
    public Span<Vector3> Positions => CollectionsMarshal.AsSpan(_positions);
    public Span<Color32> Colors => CollectionsMarshal.AsSpan(_colors);
    public Span<Vector4> TexCoords => CollectionsMarshal.AsSpan(_texCoords);

    /// <summary>
    /// Empty until a vertex with a second texture coordinate is added, or <see cref="RequireSecondTexCoords"/> is
    /// called.
    /// </summary>
    public Span<Vector4> SecondTexCoords => CollectionsMarshal.AsSpan(_secondTexCoords);

    /// <summary>The vertices of the triangles, three for each.</summary>
    public Span<int> Indices => CollectionsMarshal.AsSpan(_indices);

    public void Clear()
    {
        _positions.Clear();
        _colors.Clear();
        _texCoords.Clear();
        _secondTexCoords.Clear();
        _indices.Clear();
    }

    /// <summary>Adds a vertex and returns its index.</summary>
    public int AddVertex(Vector3 position, Color32 color, Vector2 texCoord = default)
    {
        _positions.Add(position);
        _colors.Add(color);
        _texCoords.Add(new(texCoord, 0, 0));
        if (_secondTexCoords.Count > 0)
            _secondTexCoords.Add(default);
        return _positions.Count - 1;
    }

    public int AddVertex(Vector2 position, Color32 color, Vector2 texCoord = default) => AddVertex(new Vector3(position, 0), color, texCoord);

    public int AddVertex(in MeshVertex vertex)
    {
        var index = AddVertex(vertex.Position, vertex.Color);
        _texCoords[index] = vertex.Uv0;
        if (vertex.Uv1 != default)
            RequireSecondTexCoords()[index] = vertex.Uv1;
        return index;
    }

    public void AddTriangle(int a, int b, int c)
    {
        _indices.Add(a);
        _indices.Add(b);
        _indices.Add(c);
    }

    /// <summary>Adds a rectangle that shows a part of the texture.</summary>
    public void AddQuad(Rect rect, Rect texRect, Color32 color)
    {
        var first = AddVertex(rect.Min, color, texRect.Min);
        AddVertex(new Vector2(rect.XMin, rect.YMax), color, new(texRect.XMin, texRect.YMax));
        AddVertex(rect.Max, color, texRect.Max);
        AddVertex(new Vector2(rect.XMax, rect.YMin), color, new(texRect.XMax, texRect.YMin));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>Makes sure that every vertex has a second texture coordinate; new ones are zero.</summary>
    public Span<Vector4> RequireSecondTexCoords()
    {
        var before = _secondTexCoords.Count;
        CollectionsMarshal.SetCount(_secondTexCoords, VertexCount);
        CollectionsMarshal.AsSpan(_secondTexCoords)[before..].Clear();
        return SecondTexCoords;
    }
}
