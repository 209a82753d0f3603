/*
 * Builds one mesh out of parts of others. A first pass over the parts finds which channels the
 * result needs; a second copies the vertices that a part uses, moves them by its matrix and
 * rewrites its indices to the new vertex numbers. The results are gathered in local lists, and the
 * mesh itself is cleared and refilled only at the end, so a part may refer to the very mesh that
 * is being filled.
 */
using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

public partial class Mesh
{
    /// <summary>
    /// Replaces the content by a combination of parts of meshes, as one sub-mesh or as one for each part. Where only
    /// some parts have a channel, the others get normals that point up, white colours, and zeros for the rest.
    /// </summary>
    public void Combine(ReadOnlySpan<MeshPart> parts, bool merge = true, bool useMatrices = true)
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var tangents = new List<Vector4>();
        var colors = new List<Color32>();
        var texCoords = new List<float>[TexCoordChannels];
        var widths = new int[TexCoordChannels];
        // Merged parts share one list, so even an empty span of parts gives one empty sub-mesh.
        // Unmerged, it gives none.
        var indices = new List<int>[merge ? 1 : parts.Length];
        var kinds = new PrimitiveKind[indices.Length];
        bool hasNormals = false, hasTangents = false, hasColors = false;
        foreach (var part in parts)
        {
            hasNormals |= part.Mesh._normals.Count > 0;
            hasTangents |= part.Mesh._tangents.Count > 0;
            hasColors |= part.Mesh._colors.Count > 0;
            for (var c = 0; c < TexCoordChannels; c++)
                widths[c] = Math.Max(widths[c], part.Mesh._texCoordWidths[c]);
        }
        for (var c = 0; c < TexCoordChannels; c++)
            texCoords[c] = [];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = [];

        for (var p = 0; p < parts.Length; p++)
        {
            var (mesh, subMesh, matrix) = parts[p];
            if (!useMatrices)
                matrix = Matrix.Identity;
            var (start, count, baseVertex, kind) = mesh.GetSubMesh(subMesh);
            var source = mesh.Indices.Slice(start, count);
            var target = indices[merge ? 0 : p];
            kinds[merge ? 0 : p] = kind;
            var mirrored = kind == PrimitiveKind.Triangles && matrix.Determinant < 0;
            // Under uneven scales, normals stay perpendicular only if they are transformed by the transposed inverse.
            var forNormals = matrix.Inverse.Transposed;

            // A 1 first marks a used vertex, then the loop over the vertices replaces the mark by
            // the new number; unused vertices are not copied. With 10 vertices gathered so far,
            // four in this mesh and the indices 0, 2, 3, the array ends as 10, 0, 11, 12.
            var moved = new int[mesh.VertexCount];
            foreach (var index in source)
                moved[index + baseVertex] = 1;
            for (var v = 0; v < moved.Length; v++)
            {
                if (moved[v] == 0)
                    continue;
                moved[v] = positions.Count;
                positions.Add(matrix.Point(mesh._positions.Items[v]));
                if (hasNormals)
                    normals.Add(mesh._normals.Count > 0 ? forNormals.Direction(mesh._normals.Items[v]).Unit() : Vector3.UnitY);
                if (hasTangents)
                {
                    var tangent = mesh._tangents.Count > 0 ? mesh._tangents.Items[v] : default;
                    tangents.Add(new(matrix.Direction(new(tangent.X, tangent.Y, tangent.Z)).Unit(), tangent.W));
                }
                if (hasColors)
                    colors.Add(mesh._colors.Count > 0 ? mesh._colors.Items[v] : Color32.White);
                // The widest part decides the width, and narrower ones are padded: (u, v) becomes
                // (u, v, 0) at width 3.
                for (var c = 0; c < TexCoordChannels; c++)
                    for (var i = 0; i < widths[c]; i++)
                        texCoords[c].Add(i < mesh._texCoordWidths[c] ? mesh._texCoords[c].Items[v * mesh._texCoordWidths[c] + i] : 0);
            }
            for (var i = 0; i < count; i++)
            {
                // A mirroring matrix reverses the winding, so the second and third corner of each
                // triangle change places: 5, 6, 7 is read as 5, 7, 6.
                var from = !mirrored ? i : (i % 3) switch { 1 => i + 1, 2 => i - 1, _ => i };
                target.Add(moved[source[from] + baseVertex]);
            }
        }

        // Nothing may be read from the parts after this, as one of them may be this mesh.
        Clear();
        SetPositions(CollectionsMarshal.AsSpan(positions));
        SetNormals(CollectionsMarshal.AsSpan(normals));
        SetTangents(CollectionsMarshal.AsSpan(tangents));
        SetColors(CollectionsMarshal.AsSpan(colors));
        for (var c = 0; c < TexCoordChannels; c++)
            if (widths[c] > 0)
                SetTexCoords(c, widths[c], CollectionsMarshal.AsSpan(texCoords[c]));
        SubMeshCount = indices.Length;
        // The base vertices are already worked into the new indices, so the default of 0 is right
        // here.
        for (var i = 0; i < indices.Length; i++)
            SetIndices(i, CollectionsMarshal.AsSpan(indices[i]), kinds[i]);
    }
}
