using Kelmora.Engine.Graphics;
using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>
/// A picture that is drawn by code in units of the interface, from its upper left corner. The interface has it
/// drawn at the very size in which it is shown, so it is sharp at every scale, and keeps it in the atlas.
/// </summary>
public sealed class DrawnSprite(Vector2 size, Action<SKCanvas> draw, Edges border = default, string name = "") : Sprite(size, border, name)
{
    // Whoever takes the texture itself may show it large.
    private const float TextureScale = 4;

    private Texture? _texture;

    /// <summary>The picture alone in a texture of its own, for the world and for graphics that take textures.</summary>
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

    /// <summary>The same shape in one colour, for those who cannot tint it.</summary>
    public DrawnSprite Tinted(Color32 color) => new(Size, canvas =>
    {
        using var filter = SKColorFilter.CreateBlendMode(new SKColor(color.R, color.G, color.B, color.A), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.SaveLayer(paint);
        draw(canvas);
        canvas.Restore();
    }, Border, Name);

    internal void Draw(SKCanvas canvas) => draw(canvas);

    /// <summary>The picture at a size in pixels, in a new texture that belongs to whoever asked.</summary>
    internal Texture DrawTexture(int width, int height)
    {
        var texture = new Texture(width, height, name: Name) { Filter = TextureFilter.Linear, Wrap = TextureWrap.Clamp };
        Rasters.Draw(this, width, height, texture.Edit<Color32>(), width, 0, 0);
        return texture;
    }
}
