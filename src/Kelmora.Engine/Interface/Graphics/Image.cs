using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Shows a sprite, or a plain rectangle when there is none. Derived classes can change the finished mesh.
/// </summary>
public class Image : Graphic, ILayoutElement
{
    // The texture for a drawn sprite that is too large for the atlas.
    private Texture? _large;
    private Sprite? _largeOf;
    private bool _isLarge;

    [Authored]
    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkMesh();
            MarkLayout();
        }
    }

    /// <summary>
    /// How the sprite fills the rectangle. When it is null, sprites with borders are nine-slices, and others are plain.
    /// </summary>
    [Authored]
    public ImageKind? Kind { get; set => Change(ref field, value); }

    /// <summary>True to show the sprite undistorted, as large as fits, in the middle of the rectangle.</summary>
    [Authored]
    public bool KeepsAspect { get; set => Change(ref field, value); }

    public override Texture? Texture => _large.IsAlive() ? _large : TextureOf(Sprite);

    internal override PixelAlignment Alignment => Kind == ImageKind.Outline ? PixelAlignment.None : PixelAlignment.Vertices;

    /// <summary>
    /// The size of the sprite. A sprite with borders needs no particular size, and an image without a sprite leaves the
    /// size to others.
    /// </summary>
    public virtual LayoutWish? GetWish(int axis) =>
        Sprite is null ? null : Sprite.HasBorder ? new(0, 0) : new(0, Sprite.Size[axis]);

    protected override void FillMesh(GraphicMesh mesh)
    {
        _isLarge = false;
        Fill(mesh);
        if (_isLarge || _large is null)
            return;
        _large.Destroy();
        _large = null;
    }

    protected override void OnDestroy() => _large?.Destroy();

    private void Fill(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        if (!Sprite.IsAlive())
        {
            mesh.AddQuad(rect, new Rect(0, 0, 1, 1), Color);
            return;
        }
        if (KeepsAspect && Sprite.Size is { X: > 0, Y: > 0 } size)
        {
            var fitted = size * MathF.Min(rect.Width / size.X, rect.Height / size.Y);
            rect = new Rect(rect.Center.X - fitted.X / 2, rect.Center.Y - fitted.Y / 2, fitted.X, fitted.Y);
        }
        switch (Kind ?? (Sprite.HasBorder ? ImageKind.NineSlice : ImageKind.Plain))
        {
            case ImageKind.NineSlice:
                AddSlices(mesh, rect, Sprite, Color);
                break;
            case ImageKind.Outline:
                AddOutline(mesh, rect, Sprite);
                break;
            default:
                AddPlain(mesh, rect, Sprite);
                break;
        }
    }

    private void AddPlain(GraphicMesh mesh, Rect rect, Sprite sprite)
    {
        if (sprite is not DrawnSprite drawn)
        {
            mesh.AddQuad(rect, sprite.TexRect, Color);
            return;
        }
        // Drawn with exactly as many pixels as it covers on the screen, so that it isn't stretched.
        var pixels = new Vector2(MathF.Max(MathF.Round(rect.Width * PixelScale), 1), MathF.Max(MathF.Round(rect.Height * PixelScale), 1));
        rect = new Rect(rect.X, rect.Y, pixels.X / PixelScale, pixels.Y / PixelScale);
        if (MathF.Max(pixels.X, pixels.Y) <= Atlas.LargestPicture)
        {
            mesh.AddQuad(rect, FindRaster(drawn, pixels).TexRect, Color);
            return;
        }
        var raster = ToRasterSize(pixels);
        if (_large?.Width != (int)raster.X || _large.Height != (int)raster.Y || _largeOf != drawn)
        {
            _large?.Destroy();
            _large = drawn.DrawTexture((int)raster.X, (int)raster.Y);
            _largeOf = drawn;
        }
        _isLarge = true;
        mesh.AddQuad(rect, new Rect(0, 0, 1, 1), Color);
    }

    /// <summary>Adds a nine-slice over a rectangle, for images that show more than one.</summary>
    protected void AddSlices(GraphicMesh mesh, Rect rect, Sprite sprite, Color32 color)
    {
        var border = sprite.Border;
        var (left, right, bottom, top) = (border.Left, border.Right, border.Bottom, border.Top);
        Rect tex;
        var size = sprite.Size;
        if (sprite is DrawnSprite drawn)
        {
            // The borders are rounded to whole pixels, so that the lines drawn in them aren't stretched.
            var width = Math.Max((int)MathF.Round(size.X * PixelScale), 1);
            var height = Math.Max((int)MathF.Round(size.Y * PixelScale), 1);
            tex = Rasters.Find(drawn, width, height).TexRect;
            left = MathF.Round(left * PixelScale) / PixelScale;
            right = MathF.Round(right * PixelScale) / PixelScale;
            bottom = MathF.Round(bottom * PixelScale) / PixelScale;
            top = MathF.Round(top * PixelScale) / PixelScale;
            size = new Vector2(width, height) / PixelScale;
        }
        else
        {
            tex = sprite.TexRect;
        }

        // In a rectangle smaller than the borders, the borders shrink.
        var squeezeX = left + right > rect.Width && left + right > 0 ? rect.Width / (left + right) : 1;
        var squeezeY = bottom + top > rect.Height && bottom + top > 0 ? rect.Height / (bottom + top) : 1;
        ReadOnlySpan<float> x = [rect.XMin, rect.XMin + left * squeezeX, rect.XMax - right * squeezeX, rect.XMax];
        ReadOnlySpan<float> y = [rect.YMin, rect.YMin + bottom * squeezeY, rect.YMax - top * squeezeY, rect.YMax];
        ReadOnlySpan<float> u = [tex.XMin, tex.XMin + left / size.X * tex.Width, tex.XMax - right / size.X * tex.Width, tex.XMax];
        ReadOnlySpan<float> v = [tex.YMin, tex.YMin + bottom / size.Y * tex.Height, tex.YMax - top / size.Y * tex.Height, tex.YMax];

        var first = mesh.VertexCount;
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
                mesh.AddVertex(new Vector2(x[column], y[row]), color, new Vector2(u[column], v[row]));
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                if (x[column + 1] <= x[column] || y[row + 1] <= y[row])
                    continue;
                var corner = first + row * 4 + column;
                mesh.AddTriangle(corner, corner + 4, corner + 5);
                mesh.AddTriangle(corner, corner + 5, corner + 1);
            }
    }

    private void AddOutline(GraphicMesh mesh, Rect rect, Sprite sprite)
    {
        var tex = sprite.TexRect;
        if (sprite is DrawnSprite drawn)
            tex = FindRaster(drawn, rect.Size * PixelScale).TexRect;
        var first = mesh.VertexCount;
        var whole = sprite.TexRect;
        var size = sprite.Size / Sprite.PixelsPerWorldUnit;
        Color32 color = Color;
        for (var i = 0; i < sprite.Vertices.Length; i++)
        {
            var place = sprite.Vertices[i] / size + new Vector2(0.5f);
            var texCoord = (sprite.TexCoords[i] - whole.Min) / whole.Size;
            mesh.AddVertex(rect.Min + place * rect.Size, color, tex.Min + texCoord * tex.Size);
        }
        for (var i = 0; i + 2 < sprite.Triangles.Length; i += 3)
            mesh.AddTriangle(first + sprite.Triangles[i], first + sprite.Triangles[i + 1], first + sprite.Triangles[i + 2]);
    }
}
