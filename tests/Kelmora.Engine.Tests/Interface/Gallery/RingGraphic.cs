/*
 * Builds the ring from 48 flat pieces between 0.72 and 1 of the radius. It is stretched to the
 * rectangle, so one that is not square gives an oval.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>A graphic with a mesh of its own: a ring that is partly filled.</summary>
internal sealed class RingGraphic : Graphic
{
    private const int Steps = 48;

    public float Share = 0.7f;
    public Color Rest = GalleryStyle.Field;

    protected override void FillMesh(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        for (var i = 0; i < Steps; i++)
        {
            // The middle of a piece decides its colour. At 0.7, piece 33 is filled (0.698) and
            // piece 34 is not (0.719), which makes 34 filled pieces.
            Color32 color = (i + 0.5f) / Steps < Share ? Color : Rest;
            // Pieces share no vertices, so the colour changes sharply between them.
            var first = mesh.VertexCount;
            foreach (var (step, radius) in new[] { (i, 0.72f), (i, 1f), (i + 1, 1f), (i + 1, 0.72f) })
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / Steps);
                mesh.AddVertex(rect.Center + new Vector2(sin, cos) * rect.Size * radius / 2, color);
            }
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first, first + 2, first + 3);
        }
    }
}
