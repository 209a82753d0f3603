using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

/// <summary>
/// Draws many small copies of a template without scene objects of their own: bake the template once,
/// then draw it at a list of matrices each frame.
/// </summary>
public partial class InstancedMesh : Component
{
    /// <summary>How many instances subclasses draw at once when their properties hold an array entry for each.</summary>
    protected const int InstanceMaxCount = 32;

    /// <summary>Scratch for subclasses that collect matrices before drawing.</summary>
    protected static readonly List<Matrix> matrices = [];

    private static Matrix[] _staging = new Matrix[1024];

    protected override void OnQuit() => CleanUpInstanceData();

    /// <summary>The drawable parts of a template.</summary>
    /// <param name="bakeTransforms">Put each part's placement into a copy of its mesh.</param>
    [return: NotNullIfNotNull(nameof(template))]
    public static ModelData? BuildMeshData(SceneObject? template, bool bakeTransforms = false)
    {
        if (!template.IsAlive())
            return null;

        var model = new ModelData();
        using var filters = new StaticList<MeshFilter>();
        template.GetBelow(filters.Items, includeOff: true);
        foreach (MeshFilter filter in filters)
        {
            if (filter.Mesh is not { VertexCount: > 0, SubMeshCount: > 0 } mesh || filter.Get<MeshRenderer>() is not { } renderer)
                continue;

            // The root itself needs no detour through the world, which would leave rounding behind.
            Matrix transform = filter.SceneObject == template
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

            for (int i = 0; i < mesh.SubMeshCount; i++)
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

    /// <summary>One part without shadows.</summary>
    public MeshData CreateBasicMeshData(Mesh mesh, Material material) => new(mesh, 0, material, Matrix.Identity);

    public static void DrawInstances(ModelData? meshDatas, List<Matrix> matrices, PropertySet? properties = null) =>
        DrawInstances(meshDatas, CollectionsMarshal.AsSpan(matrices), properties);

    public static void DrawInstances(ModelData? meshDatas, NativeArray<Matrix> matrices, PropertySet? properties = null) =>
        DrawInstances(meshDatas, matrices.AsSpan(), properties);

    /// <summary>Draws every part of a model at every matrix.</summary>
    public static void DrawInstances(ModelData? meshDatas, ReadOnlySpan<Matrix> matrices, PropertySet? properties = null)
    {
        if (meshDatas is null || matrices.IsEmpty)
            return;

        Matrix staged = default;
        foreach (MeshData part in meshDatas)
        {
            ReadOnlySpan<Matrix> placed = matrices;
            if (!part.TransformIsIdentity)
            {
                if (_staging.Length < matrices.Length)
                    _staging = new Matrix[Math.Max(matrices.Length, _staging.Length * 2)];
                // Neighbouring parts often share their placement.
                if (part.Transform != staged)
                {
                    staged = part.Transform;
                    for (int i = 0; i < matrices.Length; i++)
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

    /// <summary>Draws each part of a model once.</summary>
    public static void DrawMesh(ModelData? modelData, in Matrix transform, PropertySet? properties = null, int layer = 0)
    {
        if (modelData is null)
            return;
        foreach (MeshData part in modelData)
        {
            Matrix placed = part.TransformIsIdentity ? transform : transform * part.Transform;
            Draw.Mesh(part.Mesh, part.SubmeshId, part.Material, placed, properties, layer, part.Shadows);
        }
    }
}
