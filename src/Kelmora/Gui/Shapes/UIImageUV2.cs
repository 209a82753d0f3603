using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>An image that tells its shader where in the rectangle each point lies, and that can be skewed.</summary>
public sealed class UIImageUV2 : Image
{
    /// <summary>How far the upper edge lies right of the lower one, and the right one above the left, as fractions of the size.</summary>
    [Authored]
    public Vector2 Skew { get; set => Change(ref field, value); }

    protected override void FillMesh(GraphicMesh mesh)
    {
        base.FillMesh(mesh);
        var rect = RectTransform.Rect;
        if (rect.Width == 0 || rect.Height == 0)
            return;
        var places = mesh.Positions;
        var second = mesh.RequireSecondTexCoords();
        for (var i = 0; i < places.Length; i++)
        {
            var at = rect.Unlerp(places[i].AsVector2());
            second[i] = new(at, 0, 0);
            places[i] += new Vector3((at.Y - 0.5f) * Skew.X * rect.Width, (at.X - 0.5f) * Skew.Y * rect.Height, 0);
        }
    }
}
