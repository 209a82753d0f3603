/*
 * Turns the recorded vertices and their bone bindings into meshes whose texture channel 1 tells
 * each vertex which two texture rows belong to its bone. A model is either baked into a mesh of
 * its own, or pushed into a MeshBuilder with others and written out by the static BakeMesh. Both
 * ways take the first frame from meshData and use the same boneremap, so the rows must have their
 * final order before a mesh is baked. BakeMesh(frame) instead poses the vertices with the fitted
 * bones for a preview. As everything reads meshData, it has to run after the fitting and before
 * the arrays are disposed.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>Collects the vertices of several models for one mesh.</summary>
    public sealed class MeshBuilder
    {
        /// <summary>
        /// The lists from Positions to Bones run in parallel, with one entry for each vertex, and
        /// Indices point into them.
        /// </summary>
        public readonly List<Vector3> Positions = [];
        public readonly List<Vector3> Normals = [];
        public readonly List<Vector4> Tangents = [];
        public readonly List<Color32> Colors = [];
        public readonly List<Vector2> UVs = [];
        public readonly List<Vector2> Bones = [];
        public readonly List<int> Indices = [];
    }

    /// <summary>The rows of the texture for the bone of a vertex.</summary>
    /// <param name="boneremap">The new place of each row, when they were reordered.</param>
    public Vector2 GetBoneUV(int vertex, int[]? boneremap = null)
    {
        var boneCount = meshData.Counts[0].BoneCount;
        // Each bone owns two rows, boneCount apart. With 16 bones, bone 3 has rows 3 and 19 of 32.
        var (p, r) = (meshData.BoneBindings[vertex], meshData.BoneBindings[vertex] + boneCount);
        // The array needs 2 * boneCount entries. Reordering can tear the two rows of a bone apart,
        // which is why both are stored.
        if (boneremap is not null)
            (p, r) = (boneremap[p], boneremap[r]);
        // The half aims at the middle of a row. Rows 3 and 19 of 32 give 3.5 / 32 = 0.109 and 19.5
        // / 32 = 0.609.
        return new((p + 0.5f) / (boneCount * 2), (r + 0.5f) / (boneCount * 2));
    }

    public void FillBoneUVs(Span<Vector2> rows, int first, int count, int[]? boneremap = null)
    {
        // The span starts at the first vertex of the range, so rows[0] belongs to vertex first.
        for (var i = 0; i < count; i++)
            rows[i] = GetBoneUV(first + i, boneremap);
    }

    /// <summary>Bakes the mesh of one model.</summary>
    public void BakeMesh(in SourceSkinnedMesh source, Mesh target, int[]? boneremap = null)
    {
        // This clears the target, so it has to come before anything else is set.
        CopyMesh(source.Mesh, target);
        // An offset without a frame part selects frame 0.
        target.SetPositions(meshData.Positions.AsSpan(source.VertexOffset, source.VertexCount));
        CopyChannels(source.Mesh, target);
        // Replaces the normals and tangents that CopyChannels has just taken from the source.
        if (Generator is { UseMeshTransform: true })
        {
            target.SetNormals(meshData.Normals.AsSpan(source.VertexOffset, source.VertexCount));
            target.SetTangents(meshData.Tangents.AsSpan(source.VertexOffset, source.VertexCount));
        }
        var rows = new Vector2[source.VertexCount];
        FillBoneUVs(rows, source.VertexOffset, source.VertexCount, boneremap);
        // This follows CopyChannels, which would otherwise put the source's own channel 1 over the
        // bone rows.
        target.SetTexCoords(1, rows);
        target.Bounds = meshData.Bounds;
    }

    /// <summary>Adds a model to a combined mesh.</summary>
    public void PushMesh(MeshBuilder builder, in SourceSkinnedMesh source, int[]? boneremap = null)
    {
        var (texCoords, indices) = (new List<Vector2>(), new List<int>());
        source.Mesh.GetTexCoords(0, texCoords);
        for (var sub = 0; sub < source.Mesh.SubMeshCount; sub++)
        {
            // Each submesh appends all vertices of the source again, and its indices are shifted
            // to that copy. For a first source with 100 vertices, the second submesh starts at
            // 100.
            var first = builder.Positions.Count;
            for (var i = 0; i < source.VertexCount; i++)
            {
                var v = source.VertexOffset + i;
                builder.Positions.Add(meshData.Positions[v]);
                builder.Normals.Add(meshData.Normals[v]);
                builder.Tangents.Add(meshData.Tangents[v]);
                // Missing colours and coordinates get a default, which keeps the lists equally
                // long.
                builder.Colors.Add(i < source.Mesh.Colors.Length ? source.Mesh.Colors[i] : Color.White);
                builder.UVs.Add(i < texCoords.Count ? texCoords[i] : default);
                builder.Bones.Add(GetBoneUV(v, boneremap));
            }
            source.Mesh.GetIndices(sub, indices);
            foreach (var index in indices)
                builder.Indices.Add(first + index);
        }
    }

    public static void BakeMesh(Mesh target, MeshBuilder builder)
    {
        target.Clear();
        target.SetPositions(builder.Positions.ToArray());
        target.SetNormals(builder.Normals.ToArray());
        target.SetTangents(builder.Tangents.ToArray());
        target.SetColors(builder.Colors.ToArray());
        target.SetTexCoords(0, builder.UVs.ToArray());
        target.SetTexCoords(1, builder.Bones.ToArray());
        target.SetIndices(0, builder.Indices.ToArray());
    }

    /// <summary>Makes a mesh that shows one baked frame.</summary>
    public Mesh BakeMesh(int frame)
    {
        var preview = new Mesh(Name);
        var (_, vertexCount, _) = meshData.Counts[0];
        var positions = new Vector3[vertexCount];
        // The fitted positions are relative to their bones, so the bone's transform in the wanted
        // frame puts them in place.
        for (var v = 0; v < vertexCount; v++)
            positions[v] = TransformOf(meshData.BoneBindings[v], frame).Apply(meshData.Positions[v]);
        preview.SetPositions(positions);
        var indices = new List<int>();
        foreach (var source in Sources)
            if (source.Component is SkinnedMeshRenderer)
            {
                source.Mesh.GetIndices(0, indices);
                break;
            }
        preview.SetIndices(0, indices.ToArray());
        return preview;
    }

    private static void CopyMesh(Mesh source, Mesh target)
    {
        target.Clear();
        var indices = new List<int>();
        for (var i = 0; i < source.SubMeshCount; i++)
        {
            source.GetIndices(i, indices);
            target.SetIndices(i, indices.ToArray(), source.GetSubMesh(i).Kind);
        }
    }

    private static void CopyChannels(Mesh source, Mesh target)
    {
        target.SetNormals(source.Normals);
        target.SetTangents(source.Tangents);
        target.SetColors(source.Colors);
        var texCoords = new List<Vector4>();
        for (var channel = 0; channel < Mesh.TexCoordChannels; channel++)
            if (source.TexCoordWidth(channel) > 0)
            {
                source.GetTexCoords(channel, texCoords);
                target.SetTexCoords(channel, texCoords.ToArray());
            }
    }
}
