using System.Runtime.CompilerServices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Shows a model among the pictures of the interface. It is drawn with the materials given; without any, with its own;
/// without that, with those of the renderer on the same object.
/// </summary>
public sealed class UIMeshRenderer : MeshGraphic
{
    // One copy for each material and place in the order, whoever shows it, for as long as the material is there.
    private static readonly ConditionalWeakTable<Material, Dictionary<int, Material>> MatMap = [];

    private MeshRenderer? _meshRenderer;

    public new Mesh? Mesh
    {
        get => Model;
        set => Model = value;
    }

    /// <summary>The place of its materials in the order of drawing; below 0 they keep their own.</summary>
    [Authored]
    public int RenderQueueOverride { get; set => Change(ref field, value); } = -1;

    /// <summary>Shows the mesh anew, after it was changed from outside.</summary>
    public void ResetData() => MarkMesh();

    protected override void OnEnable()
    {
        base.OnEnable();
        _meshRenderer = Get<MeshRenderer>();
    }

    protected override Material? MaterialOf(int part)
    {
        var material = Materials.Count > 0 ? part < Materials.Count ? Materials[part] : null
            : Material ?? (_meshRenderer.IsAlive() && part < _meshRenderer!.Materials.Length ? _meshRenderer.Materials[part] : null);
        if (material is null || RenderQueueOverride < 0)
            return material;
        var copies = MatMap.GetOrCreateValue(material);
        if (!copies.TryGetValue(RenderQueueOverride, out var copy))
            copies.Add(RenderQueueOverride, copy = new Material(material) { Queue = RenderQueueOverride });
        return copy;
    }
}
