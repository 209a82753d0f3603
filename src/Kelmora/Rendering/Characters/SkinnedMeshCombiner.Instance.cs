/*
 * Merges skinned meshes into one mesh with a shared list of bones and one sub-mesh per material.
 * Combine empties the lists, registers the bones of all parts, appends each part through Add, and
 * copies the result into a BakedMesh. The lists for vertices, normals, UVs, colours and bone
 * weights run in parallel, so whatever adds a vertex has to add to all five. A callback may take
 * over the writing of indices, and can read the part's finished vertices from the instance while
 * it does so.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class SkinnedMeshCombiner
{
    /// <summary>The triangles of one material.</summary>
    public sealed class Batch(Material? material)
    {
        public Material? Material { get; } = material;
        public List<int> Indices { get; } = [];
    }

    /// <summary>A mesh that is being combined. The same instance is used again, so a callback must not keep it.</summary>
    public sealed class Instance
    {
        public Transform? RootBone;
        public readonly List<Batch> Batches = [];
        public readonly List<Vector3> Vertices = [];
        public readonly List<Vector3> Normals = [];
        public readonly List<Vector2> UVs = [];
        public readonly List<Color32> Colors = [];
        public readonly List<BoneWeights> BoneWeights = [];
        public readonly List<Transform> Bones = [];
        public readonly List<Matrix> BindPose = [];

        private readonly List<Vector2> _texCoords = [];
        private readonly List<int> _indices = [];

        /// <summary>The index of a bone with the same name; -1 when there is none.</summary>
        public int GetBoneId(Transform bone) => Bones.FindIndex(known => known.Name == bone.Name);

        /// <summary>The index of a bone, which is added when it is new. The first part with a bone sets its bind pose.</summary>
        public int RequireBoneId(Transform bone, in Matrix bindPose)
        {
            var id = GetBoneId(bone);
            if (id >= 0)
                return id;
            // Bones and BindPose grow together, so one id is valid in both.
            Bones.Add(bone);
            BindPose.Add(bindPose);
            return Bones.Count - 1;
        }

        public Batch RequireBatch(Material? material)
        {
            // Materials are compared by reference, and null matches null, so all sub-meshes
            // without a material share one batch.
            var batch = Batches.Find(known => ReferenceEquals(known.Material, material));
            if (batch is null)
                Batches.Add(batch = new(material));
            return batch;
        }

        internal BakedMesh Combine(IReadOnlyList<SkinnedMeshRenderer> parts, SkinnedMeshRenderer target, MeshCombinerOverrides overrides)
        {
            // The lists still hold the previous combine. Emptying them doesn't touch its baked
            // mesh, which was given arrays of its own.
            Clear();
            RootBone = target.RootBone;
            var common = FindCommonRoot(parts);
            foreach (var part in parts)
                for (var i = 0; part.Mesh is { } mesh && i < Math.Min(part.Bones.Length, mesh.BindPoses.Length); i++)
                    if (part.Bones[i] is { } bone)
                        RequireBoneId(bone, mesh.BindPoses[i]);

            // Vertices come only after the bones of every part are known. A part without weights
            // can thus use the bind pose that a later part brings for its root bone.
            var items = new MeshProcessIndex[parts.Count];
            for (var i = 0; i < parts.Count; i++)
                if (parts[i].Mesh is { } mesh)
                    items[i] = Add(parts[i], mesh, i, common, overrides.OnAddBatch);
            return new()
            {
                ExternalHash = overrides.ExternalHash,
                SourceMeshes = [.. parts],
                SourceBones = [.. Bones],
                Materials = Batches.ConvertAll(static batch => batch.Material).ToArray(),
                Mesh = BuildMesh(target.Name),
                MeshItems = items,
            };
        }

        /// <summary>The root bone of the first part, or of a later part when that lies above it.</summary>
        private static Transform? FindCommonRoot(IReadOnlyList<SkinnedMeshRenderer> parts)
        {
            // With the roots Spine, Hips and Head, where Hips is above the other two, Spine is
            // taken first, Hips replaces it, and Head changes nothing. A root that isn't above the
            // current one is passed over.
            Transform? common = null;
            foreach (var part in parts)
                if (part.RootBone is { } root && (common is null || IsWithin(common, root)))
                    common = root;
            return common;
        }

        private static bool IsWithin(Transform? bone, Transform above)
        {
            // A bone counts as within itself. The walk ends with null when it passes the top of
            // the hierarchy without meeting the other bone.
            while (bone is not null && !ReferenceEquals(bone, above))
                bone = bone.Parent;
            return bone is not null;
        }

        private MeshProcessIndex Add(SkinnedMeshRenderer part, Mesh mesh, int index, Transform? common, AddBatchCallback? onAddBatch)
        {
            var start = Vertices.Count;
            var place = Matrix.Identity;
            if (part.Bones.Length > 0 && !mesh.BoneWeights.IsEmpty)
            {
                // Weights refer to bones by their index in the part, which differs from that in
                // the combined list. If the part's bone 3 is bone 7 there, remap[3] is 7. A
                // missing or unregistered bone falls back to 0.
                Span<byte> remap = stackalloc byte[256];
                for (var i = 0; i < part.Bones.Length; i++)
                    remap[i] = part.Bones[i] is { } bone ? (byte)Math.Max(GetBoneId(bone), 0) : (byte)0;
                foreach (var w in mesh.BoneWeights)
                    BoneWeights.Add(w with { Bone0 = remap[w.Bone0], Bone1 = remap[w.Bone1], Bone2 = remap[w.Bone2], Bone3 = remap[w.Bone3] });
            }
            else
            {
                if (part.RootBone is not { } root)
                {
                    Log.Error($"{part} has no root bone");
                    // Nothing has been appended yet, so the parallel lists still match. The
                    // default item has a count of 0, which Tint skips.
                    return default;
                }
                if (GetBoneId(root) < 0)
                {
                    // No part brought a bind pose for this bone, so one is made from the current
                    // pose, with the common root's space as the space of the mesh.
                    RequireBoneId(root, root.WorldToLocal * (common ?? root).LocalToWorld);
                    Log.Warning("Generating bind pose");
                }
                var id = GetBoneId(root);
                // Read from right to left: from the part to the world, then into the root bone,
                // then through the inverse bind pose into mesh space. Skinning applies the bind
                // pose again, so the part keeps its present place relative to the bone. Skinned
                // parts keep the identity.
                place = BindPose[id].Inverse * root.WorldToLocal * part.Transform.LocalToWorld;
                for (var i = 0; i < mesh.VertexCount; i++)
                    BoneWeights.Add(new(id));
            }

            foreach (var position in mesh.Positions)
                Vertices.Add(place.Point(position));
            for (var i = 0; i < mesh.VertexCount; i++)
            {
                // Direction can change the length of a normal when the matrix scales, hence Unit.
                // A mesh without normals gets upward ones, to keep the lists equally long.
                Normals.Add(mesh.Normals.IsEmpty ? Vector3.UnitY : place.Direction(mesh.Normals[i]).Unit());
                Colors.Add(mesh.Colors.IsEmpty ? Color32.White : mesh.Colors[i]);
            }
            mesh.GetTexCoords(0, _texCoords);
            // Missing coordinates are padded with zero, or the UVs of later parts would shift onto
            // the wrong vertices.
            for (var i = 0; i < mesh.VertexCount; i++)
                UVs.Add(i < _texCoords.Count ? _texCoords[i] : default);

            for (var sub = 0; sub < mesh.SubMeshCount; sub++)
            {
                var batch = RequireBatch(sub < part.Materials.Length ? part.Materials[sub] : null);
                if (onAddBatch is not null)
                {
                    // The callback replaces the copying below, so it must add the indices itself,
                    // offset by start. It runs here because all of the part's vertices are in
                    // place by now.
                    onAddBatch(this, batch, index, sub, mesh, start);
                    continue;
                }
                mesh.GetIndices(sub, _indices);
                foreach (var vertex in _indices)
                    batch.Indices.Add(vertex + start);
            }
            // Start and count mark the part's range of vertices, by which Tint finds the colours
            // to change.
            return new(index, start, Vertices.Count - start);
        }

        private Mesh BuildMesh(string name)
        {
            var mesh = new Mesh(name);
            mesh.SetPositions(Vertices.ToArray());
            mesh.SetNormals(Normals.ToArray());
            mesh.SetColors(Colors.ToArray());
            mesh.SetTexCoords(0, UVs.ToArray());
            mesh.SetBoneWeights(BoneWeights.ToArray());
            mesh.BindPoses = BindPose.ToArray();
            // Sub-mesh i belongs to Materials[i] of the baked mesh, because both follow the order
            // of Batches.
            mesh.SubMeshCount = Batches.Count;
            for (var i = 0; i < Batches.Count; i++)
                mesh.SetIndices(i, Batches[i].Indices.ToArray());
            return mesh;
        }

        private void Clear()
        {
            Batches.Clear();
            Vertices.Clear();
            Normals.Clear();
            UVs.Clear();
            Colors.Clear();
            BoneWeights.Clear();
            Bones.Clear();
            BindPose.Clear();
        }
    }
}
