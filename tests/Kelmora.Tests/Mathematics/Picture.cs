using System.IO;
using Kelmora.Engine.Graphics;
using SkiaSharp;

namespace Kelmora.Tests.Mathematics;

/// <summary>A map seen from above, which is saved in the gallery folder beside the tests.</summary>
internal sealed class Picture : IDisposable
{
    private const int Size = 640;

    private readonly string _name;
    private readonly float _scale;
    private readonly SKBitmap _bitmap = new(Size, Size);
    private readonly SKCanvas _canvas;

    /// <param name="reach">How far the map goes from its middle.</param>
    public Picture(string name, float reach)
    {
        _name = name;
        _scale = Size / (2 * reach);
        _canvas = new SKCanvas(_bitmap);
        _canvas.Clear(SKColors.White);
    }

    /// <summary>The area of one pixel on the map.</summary>
    public float PixelArea => 1 / (_scale * _scale);

    public SKColor this[Vector2 place]
    {
        get
        {
            var pixel = ToPixel(place);
            return _bitmap.GetPixel((int)pixel.X, (int)pixel.Y);
        }
    }

    /// <summary>Colours every pixel by its place.</summary>
    public void Paint(Func<Vector2, SKColor> colour)
    {
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
                _bitmap.SetPixel(x, y, colour(new Vector2(x + 0.5f - Size / 2, Size / 2 - y - 0.5f) / _scale));
    }

    public void Line(Vector2 from, Vector2 to, SKColor colour, float width = 2)
    {
        using var paint = new SKPaint { Color = colour, StrokeWidth = width, IsAntialias = true };
        _canvas.DrawLine(ToPixel(from), ToPixel(to), paint);
    }

    public void Dot(Vector2 at, SKColor colour, float radius = 4)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        _canvas.DrawCircle(ToPixel(at), radius, paint);
    }

    /// <summary>Fills the triangles that face up and outlines them; those that face down are left out.</summary>
    public void Mesh(Mesh mesh, Func<Vector3, Vector2> toGround, SKColor colour)
    {
        using var fill = new SKPaint { Color = colour };
        using var outline = new SKPaint { Color = SKColors.Black.WithAlpha(70), Style = SKPaintStyle.Stroke, IsAntialias = true };
        var indices = mesh.Indices;
        for (var i = 0; i < indices.Length; i += 3)
        {
            Vector2 a = toGround(mesh.Positions[indices[i]]), b = toGround(mesh.Positions[indices[i + 1]]), c = toGround(mesh.Positions[indices[i + 2]]);
            if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) >= 0)
                continue;
            using var outlined = new SKPathBuilder();
            outlined.AddPoly([ToPixel(a), ToPixel(b), ToPixel(c)], true);
            using var path = outlined.Detach();
            _canvas.DrawPath(path, fill);
            _canvas.DrawPath(path, outline);
        }
    }

    /// <summary>The area of the map that is not white.</summary>
    public float MeasureArea()
    {
        var count = 0;
        foreach (var pixel in _bitmap.Pixels)
            if (pixel != SKColors.White)
                count++;
        return count * PixelArea;
    }

    public void Dispose()
    {
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "gallery")).FullName;
        using (var file = File.Create(Path.Combine(folder, _name + ".png")))
            _bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
        _canvas.Dispose();
        _bitmap.Dispose();
    }

    private SKPoint ToPixel(Vector2 place) => new(Size / 2 + place.X * _scale, Size / 2 - place.Y * _scale);
}
