using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>
/// Combines several skinned meshes on the same skeleton into one. For the same parts in the same order with the same hash, the
/// mesh is only made once.
/// </summary>
public sealed partial class SkinnedMeshCombiner : Component
{
    // Each colour that the player tries on makes a new mesh. Only the meshes that were used last are kept here; figures that
    // still use another one keep it.
    private const int MostKept = 128;

    // Kept for one run only, because each mesh refers to the bones of its figures, and so to a whole world.
    private static readonly RunValue<List<BakedMesh>> Kept = new(static () => []);

    public SkinnedMeshRenderer[] Parts = [];

    private Dictionary<string, SkinnedMeshRenderer>? _partsByName;

    public delegate void AddBatchCallback(Instance instance, Batch batch, int part, int subMesh, Mesh mesh, int vertexStart);

    /// <param name="ExternalHash">Distinguishes different meshes that are made of the same parts.</param>
    /// <param name="OnAddBatch">Adds the triangles of each part, in place of the combiner.</param>
    public readonly record struct MeshCombinerOverrides(int ExternalHash = 0, AddBatchCallback? OnAddBatch = null);

    /// <summary>The range of a part's vertices in the combined mesh.</summary>
    public readonly record struct MeshProcessIndex(int PartId, int VertexStart, int VertexCount);

    /// <summary>A combined mesh.</summary>
    public sealed class BakedMesh
    {
        public required int ExternalHash { get; init; }
        public required SkinnedMeshRenderer[] SourceMeshes { get; init; }

        /// <summary>The bones of the combined mesh, from the skeletons of the parts.</summary>
        public required Transform[] SourceBones { get; init; }
        public required Material?[] Materials { get; init; }
        public required Mesh Mesh { get; init; }
        public required MeshProcessIndex[] MeshItems { get; init; }

        /// <summary>The bones of the renderer that used the mesh last.</summary>
        public Transform?[] Bones { get; set; } = [];
    }

    /// <summary>The part with a name; null when there is none.</summary>
    public SkinnedMeshRenderer? RequirePart(string name)
    {
        if (_partsByName is null)
        {
            _partsByName = [];
            foreach (var part in Parts)
                _partsByName[part.Name] = part;
        }
        return _partsByName.GetValueOrDefault(name);
    }

    /// <summary>Lets a renderer show all parts as one mesh.</summary>
    public static BakedMesh Generate(IReadOnlyList<SkinnedMeshRenderer> parts, SkinnedMeshRenderer target, MeshCombinerOverrides overrides = default)
    {
        if (GetBakedMesh(parts, overrides.ExternalHash) is not { } baked)
        {
            baked = StaticInstance<Instance>.Item.Combine(parts, target, overrides);
            var bakedMeshes = Kept.Value;
            bakedMeshes.Add(baked);
            if (bakedMeshes.Count > MostKept)
                bakedMeshes.RemoveAt(0);
        }
        baked.Bones = FixBoneReferences(target, baked);
        return baked;
    }

    public static BakedMesh? GetBakedMesh(IReadOnlyList<SkinnedMeshRenderer> parts, int externalHash)
    {
        var bakedMeshes = Kept.Value;
        for (var i = bakedMeshes.Count - 1; i >= 0; i--)
        {
            var baked = bakedMeshes[i];
            if (!Array.TrueForAll(baked.SourceMeshes, static part => part.IsAlive()))
            {
                bakedMeshes.RemoveAt(i);
                continue;
            }
            if (baked.ExternalHash != externalHash || !IsSame(baked.SourceMeshes, parts))
                continue;
            bakedMeshes.RemoveAt(i);
            bakedMeshes.Add(baked);
            return baked;
        }
        return null;
    }

    /// <summary>Finds the bones of a combined mesh on the skeleton of a renderer, and lets the renderer draw the mesh.</summary>
    public static Transform?[] FixBoneReferences(SkinnedMeshRenderer target, BakedMesh baked)
    {
        var root = target.RootBone ?? target.Transform;
        var bones = new Transform?[baked.SourceBones.Length];
        var path = new List<string>();
        for (var i = 0; i < bones.Length; i++)
        {
            path.Clear();
            // Bones above the root of the part's skeleton are replaced by the root of this renderer.
            for (var bone = baked.SourceBones[i]; bone.Name != root.Name && bone.Parent is { } above; bone = above)
                path.Add(bone.Name);
            var at = root;
            for (var step = path.Count - 1; step >= 0 && at is not null; step--)
            {
                at = FindChild(at, path[step]);
                if (at is null)
                    Log.Message($"Unable to find {path[step]}", target);
            }
            bones[i] = at;
        }
        target.Bones = bones;
        target.RootBone = root;
        target.Mesh = baked.Mesh;
        target.Materials = baked.Materials;
        return bones;
    }

    private static bool IsSame(SkinnedMeshRenderer[] a, IReadOnlyList<SkinnedMeshRenderer> b)
    {
        if (a.Length != b.Count)
            return false;
        for (var i = 0; i < a.Length; i++)
            if (!ReferenceEquals(a[i], b[i]))
                return false;
        return true;
    }

    private static Transform? FindChild(Transform above, string name)
    {
        foreach (var child in above)
            if (child.Name == name)
                return child;
        return null;
    }
}
