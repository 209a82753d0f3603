using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// Shows the silhouette of a figure that trees or walls hide, so that the player doesn't lose sight of his people.
/// </summary>
[FrameOrder(FrameOrders.InView)]
public sealed class HiddenFigure : Component
{
    public SkinnedMeshRenderer? Figure;

    /// <summary>Draws the same mesh once more, but only where it is hidden.</summary>
    public SkinnedMeshRenderer? Shade;

    public Material? Material;

    /// <summary>Follows the mesh of the figure, which changes with its clothes.</summary>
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
