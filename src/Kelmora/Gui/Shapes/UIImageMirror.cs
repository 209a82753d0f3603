using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// Draws a whole frame from a picture of its lower left corner, which is mirrored into the other three.
/// </summary>
public sealed class UIImageMirror : Image
{
    // The copies overlap a little, because there would be a visible seam otherwise.
    private const float Overlap = 0.51f;

    protected override void FillMesh(GraphicMesh mesh)
    {
        if (!Sprite.IsAlive())
            return;
        var rect = RectTransform.Rect;
        var bounds = Sprite.Bounds;
        var (center, extent) = (bounds.Center.AsVector2(), bounds.Size.AsVector2() / 2);
        var (whole, tex) = (Sprite.TexRect, FindTexRect(Sprite, rect.Size / 2));
        for (var quadrant = 0; quadrant < 4; quadrant++)
        {
            var corner = rect.Lerp(quadrant & 1, quadrant >> 1);
            var first = mesh.VertexCount;
            for (var i = 0; i < Sprite.Vertices.Length; i++)
            {
                var share = (Sprite.Vertices[i] + center) / extent * 0.5f + new Vector2(Overlap);
                mesh.AddVertex(corner + (rect.Center - corner) * share, Color, tex.Lerp(whole.Unlerp(Sprite.TexCoords[i])));
            }
            for (var i = 0; i + 2 < Sprite.Triangles.Length; i += 3)
                mesh.AddTriangle(first + Sprite.Triangles[i], first + Sprite.Triangles[i + 1], first + Sprite.Triangles[i + 2]);
        }
    }
}
