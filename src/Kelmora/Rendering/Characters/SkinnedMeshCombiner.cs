using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>
/// Makes one skinned mesh out of several that hang on the same skeleton. Whoever asks for the same parts in the same order
/// with the same hash gets the same mesh.
/// </summary>
public sealed partial class SkinnedMeshCombiner : Component
{
    // Every colour that is tried on leaves a mesh. Those worn longest ago go first; who still wears one keeps it.
    private const int MostKept = 128;

    // Each knows the bones that wear it, and with them a whole world.
    private static readonly RunValue<List<BakedMesh>> Kept = new(static () => []);

    public SkinnedMeshRenderer[] Parts = [];

    private Dictionary<string, SkinnedMeshRenderer>? _partsByName;

    public delegate void AddBatchCallback(Instance instance, Batch batch, int part, int subMesh, Mesh mesh, int vertexStart);

    /// <param name="ExternalHash">Tells apart what the same parts are made into.</param>
    /// <param name="OnAddBatch">Adds the triangles in place of the combiner.</param>
    public readonly record struct MeshCombinerOverrides(int ExternalHash = 0, AddBatchCallback? OnAddBatch = null);

    /// <summary>Where a part's vertices lie in the combined mesh.</summary>
    public readonly record struct MeshProcessIndex(int PartId, int VertexStart, int VertexCount);

    /// <summary>A combined mesh.</summary>
    public sealed class BakedMesh
    {
        public required int ExternalHash { get; init; }
        public required SkinnedMeshRenderer[] SourceMeshes { get; init; }

        /// <summary>In the order of the combined mesh, from the skeletons of the parts.</summary>
        public required Transform[] SourceBones { get; init; }
        public required Material?[] Materials { get; init; }
        public required Mesh Mesh { get; init; }
        public required MeshProcessIndex[] MeshItems { get; init; }

        /// <summary>Those of the renderer that was bound last.</summary>
        public Transform?[] Bones { get; set; } = [];
    }

    /// <summary>The part whose object has the name, or null.</summary>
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

    /// <summary>Lets a renderer show all parts at once.</summary>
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

    /// <summary>Finds the bones of a combined mesh on the skeleton of a renderer, and lets it draw the mesh.</summary>
    public static Transform?[] FixBoneReferences(SkinnedMeshRenderer target, BakedMesh baked)
    {
        var root = target.RootBone ?? target.Transform;
        var bones = new Transform?[baked.SourceBones.Length];
        var path = new List<string>();
        for (var i = 0; i < bones.Length; i++)
        {
            path.Clear();
            // Whatever stands on top of the part's own skeleton is this renderer's root here.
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
