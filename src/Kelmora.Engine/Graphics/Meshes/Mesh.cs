namespace Kelmora.Engine.Graphics;

/// <summary>
/// A shape made of vertices and their channels, divided into sub-meshes that each have one material. Set the positions
/// first: a different number of positions removes all other channels.
/// </summary>
public sealed partial class Mesh : GraphicsResource
{
    public const int TexCoordChannels = 4;

    private VertexChannel<Vector3> _positions;
    private VertexChannel<Vector3> _normals;
    private VertexChannel<Vector4> _tangents;
    private VertexChannel<Color32> _colors;
    private readonly VertexChannel<float>[] _texCoords = new VertexChannel<float>[TexCoordChannels];
    private readonly int[] _texCoordWidths = new int[TexCoordChannels];

    private Bounds? _givenBounds;
    private Bounds _bounds;
    private bool _boundsKnown;

    public Mesh(string name = "") => Name = name;

    public int VertexCount => _positions.Count;

    /// <summary>False for a mesh that other code must not combine or convert.</summary>
    public bool IsReadable { get; set; } = true;

    /// <summary>
    /// The box around all vertices, unless another one was set. <see cref="RecalculateBounds"/> and <see cref="Clear"/>
    /// remove a box that was set.
    /// </summary>
    public Bounds Bounds
    {
        get
        {
            if (_givenBounds is { } given)
                return given;
            if (!_boundsKnown)
            {
                _bounds = Around(_positions.Items);
                _boundsKnown = true;
            }
            return _bounds;
        }
        set => _givenBounds = value;
    }

    public void RecalculateBounds()
    {
        _givenBounds = null;
        _boundsKnown = false;
    }

    /// <summary>Removes all vertices and sub-meshes. The memory is kept for new ones.</summary>
    public void Clear()
    {
        _positions.Clear();
        DropChannels();
        SubMeshCount = 0;
        RecalculateBounds();
        MarkChanged();
    }

    protected override void OnDestroyed()
    {
        _positions = default;
        _normals = default;
        _tangents = default;
        _colors = default;
        _boneWeights = default;
        Array.Clear(_texCoords);
        Array.Clear(_texCoordWidths);
        _indices.Clear();
        _subMeshCount = 0;
    }

    private void DropChannels()
    {
        _normals.Clear();
        _tangents.Clear();
        _colors.Clear();
        _boneWeights.Clear();
        for (var i = 0; i < TexCoordChannels; i++)
        {
            _texCoords[i].Clear();
            _texCoordWidths[i] = 0;
        }
    }

    private static Bounds Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        Vector3 min = points[0], max = points[0];
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return Bounds.FromMinMax(min, max);
    }
}
