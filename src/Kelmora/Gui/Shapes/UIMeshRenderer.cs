using System.Runtime.CompilerServices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Shows a model on the interface. It is drawn with the list of materials; if that is empty, with the graphic's own
/// material; without that, with those of the renderer on the same object.
/// </summary>
public sealed class UIMeshRenderer : MeshGraphic
{
    // The copies of each material by drawing order. All graphics share them, and they last as long as the material.
    private static readonly ConditionalWeakTable<Material, Dictionary<int, Material>> MatMap = [];

    private MeshRenderer? _meshRenderer;

    public new Mesh? Mesh
    {
        get => Model;
        set => Model = value;
    }

    /// <summary>The drawing order of the materials. Below 0, they keep their own.</summary>
    [Authored]
    public int RenderQueueOverride { get; set => Change(ref field, value); } = -1;

    /// <summary>Updates what is shown. Has to be called when the mesh was changed.</summary>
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
