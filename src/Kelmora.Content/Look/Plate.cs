using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

/// <summary>The background of panels, cards and buttons: rounded, with a fine edge.</summary>
public sealed class Plate : Image
{
    [Authored]
    public Color EdgeColor { get; set => Change(ref field, value); } = Style.Hairline;

    /// <summary>The sprite of the edge; the usual fine line until it is set.</summary>
    [Authored]
    public Sprite? Edge { get; set => Change(ref field, value); } = Shapes.Hairline;

    protected override void FillMesh(GraphicMesh mesh)
    {
        base.FillMesh(mesh);
        if (Edge is not null && EdgeColor.A > 0)
            AddSlices(mesh, RectTransform.Rect, Edge, EdgeColor);
    }
}
