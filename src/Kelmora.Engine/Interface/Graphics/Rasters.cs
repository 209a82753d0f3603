using Kelmora.Engine.Graphics;
using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>Draws sprites and letters as pixels, and stores them in the atlas.</summary>
internal static class Rasters
{
    private static SKBitmap? _board;
    private static Color32[] _pixels = [];

    /// <summary>Finds a drawn sprite in the atlas at a size in pixels; draws it there if it is missing.</summary>
    public static AtlasPart Find(DrawnSprite sprite, int width, int height)
    {
        var key = new AtlasKey(sprite, width, height);
        if (Atlas.TryFind(key, out var part))
            return part;
        var target = Atlas.Add(key, width, height, 0, 0, out part);
        Draw(sprite, width, height, target, Atlas.Size, part.X, 1);
        Extend(target, part);
        return part;
    }

    /// <summary>
    /// Finds a sprite for use within a text: a drawn one at this size, any other one in its original size.
    /// </summary>
    public static AtlasPart Find(Sprite sprite, int width, int height)
    {
        if (sprite is DrawnSprite drawn)
            return Find(drawn, width, height);
        var key = new AtlasKey(sprite, 0, 0);
        if (Atlas.TryFind(key, out var part))
            return part;
        var (from, texture) = (sprite.Part, sprite.Texture);
        if (texture.Format != TextureFormat.Rgba8)
            throw new NotSupportedException($"Sprite \"{sprite.Name}\" cannot stand in a text: its texture is {texture.Format}.");
        var source = texture.Pixels<Color32>();
        var target = Atlas.Add(key, (int)from.Width, (int)from.Height, 0, 0, out part);
        for (var row = 0; row < part.Height; row++)
            source.Slice(((int)from.Y + row) * texture.Width + (int)from.X, part.Width).CopyTo(target[((1 + row) * Atlas.Size + part.X)..]);
        Extend(target, part);
        return part;
    }

    /// <summary>
    /// Finds a letter in the atlas. Its size is given in quarters of a pixel, and it is drawn 0 to 3 quarters of a
    /// pixel further right.
    /// </summary>
    public static AtlasPart Find(FontFace face, ushort glyph, int quarterSize, int quarter)
    {
        var key = new AtlasKey(face, glyph | quarter << 16, quarterSize);
        if (Atlas.TryFind(key, out var part))
            return part;
        using var font = face.At(quarterSize / 4f);
        using var path = font.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty)
        {
            Atlas.Add(key, 0, 0, 0, 0, out part);
            return part;
        }
        // A transparent pixel on each side keeps the edges soft when the letter is scaled.
        var bounds = path.Bounds;
        var left = (int)MathF.Floor(bounds.Left + quarter / 4f) - 1;
        var top = (int)MathF.Floor(bounds.Top) - 1;
        var width = (int)MathF.Ceiling(bounds.Right + quarter / 4f) + 1 - left;
        var height = (int)MathF.Ceiling(bounds.Bottom) + 1 - top;
        var target = Atlas.Add(key, width, height, left, -(top + height), out part);
        using (var canvas = Clean(width, height))
        using (var paint = new SKPaint())
        {
            paint.IsAntialias = true;
            paint.Color = SKColors.White;
            canvas.Translate(quarter / 4f - left, -top);
            canvas.DrawPath(path, paint);
        }
        Copy(width, height, target, Atlas.Size, part.X, 1);
        return part;
    }

    /// <summary>Draws a sprite into a part of a picture whose first row is the bottom one.</summary>
    public static void Draw(DrawnSprite sprite, int width, int height, Span<Color32> target, int stride, int x, int y)
    {
        using (var canvas = Clean(width, height))
        {
            canvas.Scale(width / sprite.Size.X, height / sprite.Size.Y);
            sprite.Draw(canvas);
        }
        Copy(width, height, target, stride, x, y);
    }

    private static SKCanvas Clean(int width, int height)
    {
        if (_board is null || _board.Width < width || _board.Height < height)
        {
            var (w, h) = (Math.Max(width, _board?.Width ?? 256), Math.Max(height, _board?.Height ?? 256));
            _board?.Dispose();
            _board = new SKBitmap(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Premul));
        }
        var canvas = new SKCanvas(_board);
        canvas.ClipRect(new SKRect(0, 0, width, height));
        canvas.Clear(SKColors.Transparent);
        return canvas;
    }

    private static void Copy(int width, int height, Span<Color32> target, int stride, int x, int y)
    {
        if (_pixels.Length < width * height)
            _pixels = new Color32[width * height];
        var source = _pixels.AsSpan(0, width * height);
        var plain = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        unsafe
        {
            fixed (Color32* pixels = source)
                using (var map = _board!.PeekPixels())
                    map.ReadPixels(plain, (nint)pixels, width * 4, 0, 0);
        }
        Bleed(source, width, height);
        for (var row = 0; row < height; row++)
            source.Slice((height - 1 - row) * width, width).CopyTo(target[((y + row) * stride + x)..]);
    }

    /// <summary>
    /// Gives transparent pixels the colour of a neighbour, because colours at the edge mix when the picture is scaled.
    /// </summary>
    private static void Bleed(Span<Color32> pixels, int width, int height)
    {
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var at = y * width + x;
                if (pixels[at].A != 0)
                    continue;
                Color32 near = default;
                if (x > 0 && pixels[at - 1].A != 0) near = pixels[at - 1];
                else if (x + 1 < width && pixels[at + 1].A != 0) near = pixels[at + 1];
                else if (y > 0 && pixels[at - width].A != 0) near = pixels[at - width];
                else if (y + 1 < height && pixels[at + width].A != 0) near = pixels[at + width];
                pixels[at] = near.A == 0 ? new(255, 255, 255, 0) : near with { A = 0 };
            }
    }

    /// <summary>
    /// Copies the pixels at the edge of a picture into the free pixels around it, so that neighbouring pictures in the
    /// atlas don't show at its edge.
    /// </summary>
    private static void Extend(Span<Color32> pixels, AtlasPart part)
    {
        var stride = Atlas.Size;
        for (var row = 0; row < part.Height; row++)
        {
            var start = (1 + row) * stride + part.X;
            pixels[start - 1] = pixels[start];
            pixels[start + part.Width] = pixels[start + part.Width - 1];
        }
        var bottom = stride + part.X - 1;
        var top = bottom + (part.Height - 1) * stride;
        pixels.Slice(bottom, part.Width + 2).CopyTo(pixels[(bottom - stride)..]);
        pixels.Slice(top, part.Width + 2).CopyTo(pixels[(top + stride)..]);
    }
}
