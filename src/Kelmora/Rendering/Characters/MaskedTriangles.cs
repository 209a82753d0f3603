/*
 * Filters the triangles of parts while their meshes are combined. RebuildMesh passes Add as the
 * callback, and Instance.Add calls it for each sub-mesh once the part's vertices are in the list.
 * Masks pile up as the part index rises, so one object serves one combine, with the parts in
 * ascending order.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Leaves out the triangles of each part that lie completely inside the masks of earlier parts.</summary>
internal sealed class MaskedTriangles(List<CustomizablePart> parts)
{
    private readonly List<CustomizablePart.MaskItem> _masks = [];
    private readonly List<int> _indices = [];
    private bool[] _hidden = [];
    private int _collected;

    public void Add(SkinnedMeshCombiner.Instance instance, SkinnedMeshCombiner.Batch batch, int part, int subMesh, Mesh mesh, int vertexStart)
    {
        // Stops before the part itself, so its own masks don't hide it: part 2 is tested against
        // those of parts 0 and 1.
        for (; _collected < part; _collected++)
            _masks.AddRange(parts[_collected].MaskInstances ?? []);
        var count = instance.Vertices.Count - vertexStart;
        if (_hidden.Length < count)
            _hidden = new bool[count];
        for (var i = 0; i < count; i++)
            _hidden[i] = IsHidden(instance.Vertices[vertexStart + i]);

        mesh.GetIndices(subMesh, _indices);
        for (var i = 0; i + 2 < _indices.Count; i += 3)
        {
            var (a, b, c) = (_indices[i], _indices[i + 1], _indices[i + 2]);
            if (_hidden[a] && _hidden[b] && _hidden[c])
                continue;
            // The mesh counts its indices from the part's own first vertex, as _hidden does, so
            // the combined mesh needs the offset.
            batch.Indices.Add(a + vertexStart);
            batch.Indices.Add(b + vertexStart);
            batch.Indices.Add(c + vertexStart);
        }
    }

    private bool IsHidden(Vector3 position)
    {
        foreach (var mask in _masks)
            if (mask.Contains(position))
                return true;
        return false;
    }
}
