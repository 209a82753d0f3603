using Kelmora.Engine.Graphics;
using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>
/// A picture that is drawn by code, in units of the interface from its upper left corner. The interface draws it at
/// exactly the size in which it is shown, so it is always sharp, and keeps it in the atlas.
/// </summary>
public sealed class DrawnSprite(Vector2 size, Action<SKCanvas> draw, Edges border = default, string name = "") : Sprite(size, border, name)
{
    // Pixels per unit in a separate texture, which may be shown enlarged.
    private const float TextureScale = 4;

    private Texture? _texture;

    /// <summary>
    /// The picture in a texture of its own, for use in the world and for graphics that take a texture.
    /// </summary>
    public override Texture Texture
    {
        get
        {
            if (!_texture.IsAlive())
            {
                var (width, height) = ((int)MathF.Ceiling(Size.X * TextureScale), (int)MathF.Ceiling(Size.Y * TextureScale));
                _texture = new Texture(width, height, mipmaps: true, name: Name) { Filter = TextureFilter.Linear, Wrap = TextureWrap.Clamp };
                Rasters.Draw(this, width, height, _texture.Edit<Color32>(), width, 0, 0);
            }
            return _texture;
        }
    }

    public override Rect TexRect => new(0, 0, 1, 1);

    public override void Destroy()
    {
        _texture?.Destroy();
        base.Destroy();
    }

    /// <summary>A copy of the sprite in a single colour, for uses that can't tint it.</summary>
    public DrawnSprite Tinted(Color32 color) => new(Size, canvas =>
    {
        using var filter = SKColorFilter.CreateBlendMode(new SKColor(color.R, color.G, color.B, color.A), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.SaveLayer(paint);
        draw(canvas);
        canvas.Restore();
    }, Border, Name);

    internal void Draw(SKCanvas canvas) => draw(canvas);

    /// <summary>Draws the sprite at a size in pixels into a new texture, which the caller has to destroy.</summary>
    internal Texture DrawTexture(int width, int height)
    {
        var texture = new Texture(width, height, name: Name) { Filter = TextureFilter.Linear, Wrap = TextureWrap.Clamp };
        Rasters.Draw(this, width, height, texture.Edit<Color32>(), width, 0, 0);
        return texture;
    }
}
