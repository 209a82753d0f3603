using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// Draws many copies of a template without creating scene objects. The parts of the template are gathered once, then
/// drawn with a list of matrices in each frame.
/// </summary>
public partial class InstancedMesh : Component
{
    /// <summary>
    /// The number of instances drawn together when their properties hold an array with a value for each.
    /// </summary>
    protected const int InstanceMaxCount = 32;

    /// <summary>A list that subclasses reuse to collect matrices before they draw.</summary>
    protected static readonly List<Matrix> matrices = [];

    private static Matrix[] _staging = new Matrix[1024];

    protected override void OnQuit() => CleanUpInstanceData();

    /// <summary>Gathers the parts of a template that are drawn; null without a template.</summary>
    /// <param name="bakeTransforms">Whether the placement of each part is applied to a copy of its mesh.</param>
    [return: NotNullIfNotNull(nameof(template))]
    public static ModelData? BuildMeshData(SceneObject? template, bool bakeTransforms = false)
    {
        if (!template.IsAlive())
            return null;

        var model = new ModelData();
        using var filters = new StaticList<MeshFilter>();
        template.GetBelow(filters.Items, includeOff: true);
        foreach (var filter in filters)
        {
            if (filter.Mesh is not { VertexCount: > 0, SubMeshCount: > 0 } mesh || filter.Get<MeshRenderer>() is not { } renderer)
                continue;

            // Computed for the root, the matrix would differ from the identity by rounding errors.
            var transform = filter.SceneObject == template
                ? Matrix.Identity
                : template.Transform.WorldToLocal * filter.Transform.LocalToWorld;
            if (bakeTransforms && transform != Matrix.Identity)
            {
                if (!mesh.IsReadable)
                {
                    Log.Error($"Cannot bake non-readable mesh! {mesh.Name} ({template.Name})");
                    continue;
                }

                var baked = new Mesh(mesh.Name);
                baked.Combine([new MeshPart(mesh, 0, transform)]);
                mesh = baked;
                transform = Matrix.Identity;
            }

            for (var i = 0; i < mesh.SubMeshCount; i++)
            {
                model.Add(new MeshData(mesh, i, renderer.Materials[i]!, transform)
                {
                    CastShadows = renderer.CastShadows,
                    ReceiveShadows = renderer.ReceiveShadows,
                });
            }
        }

        return model;
    }

    /// <summary>A part with the first sub-mesh of a mesh, without shadows.</summary>
    public MeshData CreateBasicMeshData(Mesh mesh, Material material) => new(mesh, 0, material, Matrix.Identity);

    public static void DrawInstances(ModelData? meshDatas, List<Matrix> matrices, PropertySet? properties = null) =>
        DrawInstances(meshDatas, CollectionsMarshal.AsSpan(matrices), properties);

    public static void DrawInstances(ModelData? meshDatas, NativeArray<Matrix> matrices, PropertySet? properties = null) =>
        DrawInstances(meshDatas, matrices.AsSpan(), properties);

    /// <summary>Draws all parts of a template once for each matrix.</summary>
    public static void DrawInstances(ModelData? meshDatas, ReadOnlySpan<Matrix> matrices, PropertySet? properties = null)
    {
        if (meshDatas is null || matrices.IsEmpty)
            return;

        Matrix staged = default;
        foreach (var part in meshDatas)
        {
            var placed = matrices;
            if (!part.TransformIsIdentity)
            {
                if (_staging.Length < matrices.Length)
                    _staging = new Matrix[Math.Max(matrices.Length, _staging.Length * 2)];
                // Neighbouring parts often have the same placement, so the matrices of the last one are kept.
                if (part.Transform != staged)
                {
                    staged = part.Transform;
                    for (var i = 0; i < matrices.Length; i++)
                        _staging[i] = matrices[i] * staged;
                }

                placed = _staging.AsSpan(0, matrices.Length);
            }

            DrawMeshInstanced(part.Mesh, part.SubmeshId, part.Material, placed, properties, part.Shadows);
        }
    }

    public static void DrawMeshInstanced(
        Mesh mesh, int submeshId, Material material, ReadOnlySpan<Matrix> matrices, PropertySet? properties = null,
        Shadows shadows = Shadows.CastAndReceive) =>
        Draw.Instanced(mesh, submeshId, material, matrices, properties, 0, shadows);

    /// <summary>Draws all parts of a template once.</summary>
    public static void DrawMesh(ModelData? modelData, in Matrix transform, PropertySet? properties = null, int layer = 0)
    {
        if (modelData is null)
            return;
        foreach (var part in modelData)
        {
            var placed = part.TransformIsIdentity ? transform : transform * part.Transform;
            Draw.Mesh(part.Mesh, part.SubmeshId, part.Material, placed, properties, layer, part.Shadows);
        }
    }
}
