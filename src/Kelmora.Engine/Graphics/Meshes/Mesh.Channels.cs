using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

public partial class Mesh
{
    public ReadOnlySpan<Vector3> Positions => _positions.Items;

    /// <summary>Empty when the mesh has no normals; the same goes for the other channels.</summary>
    public ReadOnlySpan<Vector3> Normals => _normals.Items;

    public ReadOnlySpan<Vector4> Tangents => _tangents.Items;
    public ReadOnlySpan<Color32> Colors => _colors.Items;

    /// <summary>
    /// The number of floats that a texture channel has per vertex: 2, 3 or 4, or 0 when it is not set.
    /// </summary>
    public int TexCoordWidth(int channel) => _texCoordWidths[channel];

    public ReadOnlySpan<float> TexCoords(int channel) => _texCoords[channel].Items;

    public void SetPositions(ReadOnlySpan<Vector3> values)
    {
        if (values.Length != _positions.Count)
            DropChannels();
        _positions.Set(values);
        _boundsKnown = false;
        MarkChanged();
    }

    public void SetNormals(ReadOnlySpan<Vector3> values) => Set(ref _normals, values);
    public void SetTangents(ReadOnlySpan<Vector4> values) => Set(ref _tangents, values);
    public void SetColors(ReadOnlySpan<Color32> values) => Set(ref _colors, values);
    public void SetTexCoords(int channel, ReadOnlySpan<Vector2> values) => SetTexCoords(channel, 2, MemoryMarshal.Cast<Vector2, float>(values));
    public void SetTexCoords(int channel, ReadOnlySpan<Vector3> values) => SetTexCoords(channel, 3, MemoryMarshal.Cast<Vector3, float>(values));
    public void SetTexCoords(int channel, ReadOnlySpan<Vector4> values) => SetTexCoords(channel, 4, MemoryMarshal.Cast<Vector4, float>(values));

    /// <summary>
    /// Copies the positions into a list, in place of its content. The methods below do the same with the other
    /// channels.
    /// </summary>
    public void GetPositions(List<Vector3> into) => _positions.CopyTo(into);
    public void GetNormals(List<Vector3> into) => _normals.CopyTo(into);
    public void GetTangents(List<Vector4> into) => _tangents.CopyTo(into);
    public void GetColors(List<Color32> into) => _colors.CopyTo(into);

    /// <summary>
    /// Copies texture coordinates into a list. If the channel has more numbers per vertex than fit, they are cut off;
    /// missing ones are 0.
    /// </summary>
    public void GetTexCoords(int channel, List<Vector2> into) => GetTexCoords<Vector2>(channel, 2, into);
    public void GetTexCoords(int channel, List<Vector3> into) => GetTexCoords<Vector3>(channel, 3, into);
    public void GetTexCoords(int channel, List<Vector4> into) => GetTexCoords<Vector4>(channel, 4, into);

    /// <summary>Computes the normal of each vertex as the mean of its triangles' normals, weighted by area.</summary>
    public void RecalculateNormals()
    {
        _normals.Resize(VertexCount);
        var normals = _normals.Items;
        var positions = _positions.Items;
        normals.Clear();
        for (var part = 0; part < SubMeshCount; part++)
        {
            var (start, count, baseVertex, kind) = GetSubMesh(part);
            if (kind != PrimitiveKind.Triangles)
                continue;
            var indices = Indices.Slice(start, count);
            for (var i = 0; i + 2 < count; i += 3)
            {
                var (a, b, c) = (indices[i] + baseVertex, indices[i + 1] + baseVertex, indices[i + 2] + baseVertex);
                var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        }
        for (var i = 0; i < normals.Length; i++)
        {
            // The normals of thin triangles can be shorter than Unit's limit for zero.
            var length = normals[i].Length();
            normals[i] = length > 0 ? normals[i] / length : Vector3.UnitY;
        }
        MarkChanged();
    }

    private void Set<T>(ref VertexChannel<T> channel, ReadOnlySpan<T> values) where T : unmanaged
    {
        CheckLength(values.Length);
        channel.Set(values);
        MarkChanged();
    }

    private void SetTexCoords(int channel, int width, ReadOnlySpan<float> values)
    {
        CheckLength(values.Length / width);
        _texCoords[channel].Set(values);
        _texCoordWidths[channel] = values.IsEmpty ? 0 : width;
        MarkChanged();
    }

    private void GetTexCoords<T>(int channel, int width, List<T> into) where T : unmanaged
    {
        into.Clear();
        var stored = _texCoordWidths[channel];
        if (stored == 0)
            return;
        CollectionsMarshal.SetCount(into, VertexCount);
        var target = MemoryMarshal.Cast<T, float>(CollectionsMarshal.AsSpan(into));
        var source = _texCoords[channel].Items;
        for (var v = 0; v < VertexCount; v++)
            for (var i = 0; i < width; i++)
                target[v * width + i] = i < stored ? source[v * stored + i] : 0;
    }

    private void CheckLength(int length)
    {
        if (length != 0 && length != VertexCount)
            throw new ArgumentException($"Mesh \"{Name}\" has {VertexCount} vertices, the channel {length} values.");
    }
}
