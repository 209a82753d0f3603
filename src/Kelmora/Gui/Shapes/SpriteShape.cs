using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// A shape made of triangles over the graphic's rectangle, plain or filled with a sprite. Angles begin at the top and grow
/// clockwise; a circle becomes the ellipse that fits in.
/// </summary>
public abstract class SpriteShape : Graphic
{
    [Authored]
    public Sprite? sprite { get; set => Change(ref field, value); }

    public override Texture? Texture => TextureOf(sprite);

    /// <summary>The rectangle of the sprite in its texture, or the given one without a sprite.</summary>
    protected Rect FindTexRect(Rect without) => sprite.IsAlive() ? FindTexRect(sprite, RectTransform.Size) : without;

    internal static Vector2 PointAt(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new(sin, cos);
    }
}
