using Kelmora.Engine.Graphics;

namespace Kelmora.Bases;

/// <summary>The parts of a model that fly separately when the model is fused.</summary>
public sealed class FuseEffectModel : Component
{
    /// <summary>The first character in the name of a part that hangs on a joint but is none itself.</summary>
    private const char NoNode = '#';

    /// <summary>The object that holds the visible parts; null when they are below this object.</summary>
    public SceneObject? VisualsTemplate;

    public List<Item> Items = [];

    /// <summary>True when the model stays as it is while others are fused into it.</summary>
    public bool IsStatic;

    /// <summary>Replaces the duration of the effect, in seconds; -1 to keep that.</summary>
    public float DurationOverride = -1;

    public Vector3 SwingOverride;

    /// <summary>Replaces the spread of the effect; -1 to keep that.</summary>
    public float SpreadOverride = -1;

    /// <param name="TransformPath">The path from the model's root down to the joint.</param>
    /// <param name="LocalTransform">The transform from the joint to the mesh.</param>
    public readonly record struct Item(Mesh Mesh, Material Material, int SubMeshId, string TransformPath, Matrix LocalTransform);

    /// <summary>Lists the parts anew. Called once, when a template is ready.</summary>
    public void Bake()
    {
        Items.Clear();
        var root = VisualsTemplate?.Transform.Parent ?? Transform;
        var filters = new List<MeshFilter>();
        (VisualsTemplate ?? SceneObject).GetBelow(filters, includeOff: true);
        foreach (var filter in filters)
        {
            if (filter.Mesh is not { } mesh || filter.Get<MeshRenderer>() is not { } renderer)
                continue;
            var node = filter.Name.StartsWith(NoNode) && filter.Transform.Parent is { } parent ? parent : filter.Transform;
            for (var part = 0; part < mesh.SubMeshCount; part++)
                if (renderer.Materials[Math.Min(part, renderer.Materials.Length - 1)] is { } material)
                    Items.Add(new(mesh, material, part, GetPath(root, node), node.WorldToLocal * filter.Transform.LocalToWorld));
        }
    }

    private static string GetPath(Transform root, Transform node)
    {
        var path = "";
        for (var at = node; at is not null && !ReferenceEquals(at, root); at = at.Parent)
            path = path.Length == 0 ? at.Name : $"{at.Name}/{path}";
        return path;
    }
}
