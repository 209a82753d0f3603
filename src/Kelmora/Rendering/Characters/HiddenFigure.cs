using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Shows where a figure is while trees or walls stand before it: nobody loses sight of his people.</summary>
[FrameOrder(FrameOrders.InView)]
public sealed class HiddenFigure : Component
{
    public SkinnedMeshRenderer? Figure;

    /// <summary>Draws the same once more, but only what is hidden.</summary>
    public SkinnedMeshRenderer? Shade;

    public Material? Material;

    /// <summary>Whoever changes his clothes has another mesh.</summary>
    protected override void OnAfterFrame()
    {
        if (Figure is not { } figure || Shade is not { } shade)
            return;
        if (ReferenceEquals(shade.Mesh, figure.Mesh) && ReferenceEquals(shade.Bones, figure.Bones))
            return;
        shade.Mesh = figure.Mesh;
        shade.Bones = figure.Bones;
        shade.RootBone = figure.RootBone;
        var materials = new Material?[figure.Materials.Length];
        Array.Fill(materials, Material);
        shade.Materials = materials;
    }
}
