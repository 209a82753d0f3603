/*
 * Builds the disc as a fan of triangles from its first rim vertex, so no vertex is needed at the
 * centre; FillMesh chooses the texture area, and AddCircle appends the vertices.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A filled disc.</summary>
public sealed class UICircle : SpriteShape
{
    [Authored]
    public int Segments { get; set => Change(ref field, value); } = 64;

    /// <summary>The part of the sprite, or of the texture, that is shown.</summary>
    [Authored]
    public Rect UVRect { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    public static void AddCircle(GraphicMesh mesh, int segCount, Rect rect, Rect uvrect, Color32 color)
    {
        // The mesh can already hold vertices, so the triangles count from here.
        var first = mesh.VertexCount;
        for (var i = 0; i < segCount; i++)
        {
            var at = new Vector2(0.5f) + PointAt(i * MathF.Tau / segCount) * 0.5f;
            var vertex = mesh.AddVertex(rect.Lerp(at), color, uvrect.Lerp(at));
            // The first two vertices only open the fan: 64 segments give 62 triangles, and fewer
            // than 3 give none.
            if (i >= 2)
                mesh.AddTriangle(first, vertex - 1, vertex);
        }
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
        var tex = sprite.IsAlive() ? FindTexRect(default).MinMaxNormalised(UVRect.XMin, UVRect.YMin, UVRect.XMax, UVRect.YMax) : UVRect;
        AddCircle(mesh, Segments, RectTransform.Rect, tex, Color);
    }
}
