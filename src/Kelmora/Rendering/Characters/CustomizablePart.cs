using System.Threading.Tasks;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>One part of a character's look: a mesh on the skeleton, and what it hides.</summary>
public sealed partial class CustomizablePart
{
    /// <summary>Parts with a higher priority are chosen first.</summary>
    public int Priority;

    /// <summary>The part is only shown while all of these channels are free.</summary>
    public string[] ExclusiveChannels = [];

    /// <summary>The channels that the part takes while it is shown.</summary>
    public string[] WriteChannels = [];

    /// <summary>The place in the combined mesh. The part hides vertices of later parts.</summary>
    public int OrderId;

    public string ColorChannel = "Default";

    public CrossSceneReference<SkinnedMeshRenderer>? Mesh;

    private MaskItem[]? _maskInstances;
    private TransformItem[]? _transformInstances;

    public SkinnedMeshRenderer? MeshInstance { get; private set; }
    public bool IsInitialised => MeshInstance.IsAlive();
    public MaskItem[]? MaskInstances => _maskInstances;
    public TransformItem[]? TransformInstances => _transformInstances;

    /// <summary>Loads the mesh, with its masks and pivots. Completes at once when the scene of the mesh is loaded.</summary>
    public async ValueTask Require()
    {
        if (IsInitialised || Mesh is null || await Mesh is not { } mesh)
            return;
        MeshInstance = mesh;

        var masks = new List<CustomizableMask>();
        mesh.SceneObject.GetBelow(masks, includeOff: true);
        var shapes = new List<MaskItem>();
        foreach (var mask in masks)
        {
            var toMesh = mask.GetMappingMatrix();
            foreach (var item in mask.Items)
                shapes.Add(new(item.Shape, (toMesh * Matrix.Placed(item.Center, Quaternion.Identity, item.Size)).Inverse));
        }
        _maskInstances = shapes.Count > 0 ? [.. shapes] : null;

        var pivots = new List<CustomizablePivot>();
        mesh.SceneObject.GetBelow(pivots, includeOff: true);
        _transformInstances = pivots.Count == 0 ? null : pivots.ConvertAll(static pivot => pivot.Describe()).ToArray();
    }
}
