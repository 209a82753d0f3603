/*
 * Keeps the indices of a mesh as one list for each sub-mesh, next to its base vertex and primitive
 * kind. Both SetIndices overloads go through Refill, which adds or resizes the sub-mesh and hands
 * out its memory to be written. Readers get either one sub-mesh or the joined list, which is built
 * on demand and dropped by IndicesChanged.
 */
using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

public partial class Mesh
{
    /// <summary>
    /// May hold more lists than there are sub-meshes: those past _subMeshCount are emptied and kept
    /// for reuse, so loops must stop at _subMeshCount and not at the length of this list.
    /// </summary>
    private readonly List<List<int>> _indices = [];
    private readonly List<int> _baseVertices = [];
    private readonly List<PrimitiveKind> _kinds = [];
    private readonly List<int> _joined = [];
    private int _subMeshCount;
    private bool _joinedKnown;

    /// <summary>The number of sub-meshes. When it is raised, the new ones are empty.</summary>
    public int SubMeshCount
    {
        get => _subMeshCount;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            while (_indices.Count < value)
            {
                _indices.Add([]);
                _baseVertices.Add(0);
                _kinds.Add(PrimitiveKind.Triangles);
            }
            for (var i = value; i < _subMeshCount; i++)
                _indices[i].Clear();
            _subMeshCount = value;
            IndicesChanged();
        }
    }

    /// <summary>The indices of all sub-meshes, one after another, in the order of drawing.</summary>
    public ReadOnlySpan<int> Indices
    {
        // The span looks into a list that is refilled in place, so it must not be kept across a
        // change of the indices.
        get
        {
            if (!_joinedKnown)
            {
                _joined.Clear();
                for (var i = 0; i < _subMeshCount; i++)
                    _joined.AddRange(_indices[i]);
                _joinedKnown = true;
            }
            return CollectionsMarshal.AsSpan(_joined);
        }
    }

    public SubMesh GetSubMesh(int subMesh)
    {
        CheckSubMesh(subMesh);
        // The start is the sum of the counts before it, in the same order as in Indices: with
        // counts 6, 3 and 12, sub-mesh 2 starts at 9.
        var start = 0;
        for (var i = 0; i < subMesh; i++)
            start += _indices[i].Count;
        return new(start, _indices[subMesh].Count, _baseVertices[subMesh], _kinds[subMesh]);
    }

    public int IndexCount(int subMesh)
    {
        CheckSubMesh(subMesh);
        return _indices[subMesh].Count;
    }

    /// <summary>Sets the indices of a sub-mesh, which is added if it is the next new one.</summary>
    public void SetIndices(int subMesh, ReadOnlySpan<int> indices, PrimitiveKind kind = PrimitiveKind.Triangles, int baseVertex = 0) =>
        indices.CopyTo(Refill(subMesh, indices.Length, kind, baseVertex));

    public void SetIndices(int subMesh, ReadOnlySpan<ushort> indices, PrimitiveKind kind = PrimitiveKind.Triangles, int baseVertex = 0)
    {
        var target = Refill(subMesh, indices.Length, kind, baseVertex);
        for (var i = 0; i < indices.Length; i++)
            target[i] = indices[i];
    }

    /// <summary>
    /// Copies the indices of a sub-mesh into a list, in place of its content, with the base vertex added to each.
    /// </summary>
    public void GetIndices(int subMesh, List<int> into)
    {
        CheckSubMesh(subMesh);
        into.Clear();
        into.AddRange(_indices[subMesh]);
        var baseVertex = _baseVertices[subMesh];
        if (baseVertex != 0)
            foreach (ref var index in CollectionsMarshal.AsSpan(into))
                index += baseVertex;
    }

    /// <summary>
    /// After SetCount, added elements are undefined, so the caller must write the whole span, and
    /// do so before the list changes size again.
    /// </summary>
    private Span<int> Refill(int subMesh, int count, PrimitiveKind kind, int baseVertex)
    {
        // Only the number right after the last one adds a sub-mesh; a higher one fails in the
        // check below.
        if (subMesh == _subMeshCount)
            SubMeshCount++;
        CheckSubMesh(subMesh);
        _kinds[subMesh] = kind;
        _baseVertices[subMesh] = baseVertex;
        CollectionsMarshal.SetCount(_indices[subMesh], count);
        IndicesChanged();
        return CollectionsMarshal.AsSpan(_indices[subMesh]);
    }

    private void IndicesChanged()
    {
        _joinedKnown = false;
        MarkChanged();
    }

    private void CheckSubMesh(int subMesh)
    {
        // As unsigned numbers, negative values become huge, so one comparison covers both ends: -1
        // turns into 4294967295.
        if ((uint)subMesh >= (uint)_subMeshCount)
            throw new ArgumentOutOfRangeException(nameof(subMesh), $"Mesh \"{Name}\" has {_subMeshCount} sub-meshes, asked for {subMesh}.");
    }
}
