/*
 * Draws a quad between two other parts, whose positions are converted into this graphic's own
 * space whenever the mesh is filled.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A straight line between two parts of the page. When they move, it has to be initialised again.</summary>
public sealed class UILine : Graphic
{
    [Authored]
    public RectTransform? From { get; set => Change(ref field, value); }

    [Authored]
    public RectTransform? To { get; set => Change(ref field, value); }

    [Authored]
    public float Width { get; set => Change(ref field, value); } = 10;

    public void Initialise(RectTransform from, RectTransform to)
    {
        From = from;
        To = to;
        // The same two parts may have moved, so the mesh is marked even if neither property gets a
        // new value.
        MarkMesh();
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
        if (!From.IsAlive() || !To.IsAlive())
            return;
        ReadOnlySpan<Vector2> ends = [Place(From), Place(To)];
        var direction = (ends[1] - ends[0]).Unit();
        // The direction turned a quarter clockwise. For a line to the right with width 10 this is
        // (0, -10), so side 0 lies 5 above the line and side 1 lies 5 below.
        var across = new Vector2(direction.Y, -direction.X) * Width;
        for (var end = 0; end < 2; end++)
            for (var side = 0; side < 2; side++)
                mesh.AddVertex(ends[end] + across * (side - 0.5f), Color, new(end, side));
        mesh.AddTriangle(0, 1, 2);
        mesh.AddTriangle(1, 3, 2);
    }

    private Vector2 Place(Transform end) => RectTransform.PointToLocal(end.Position).AsVector2();
}
