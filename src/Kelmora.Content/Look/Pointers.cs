using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Look;

/// <summary>
/// Pictures that point at things. They are light with a dark edge, so that they are visible on any ground.
/// </summary>
public static class Pointers
{
    private const float Grid = 72;
    private const float Edge = 6;

    /// <summary>A pointing finger, whose tip lies at <see cref="FingerTip"/>.</summary>
    public static readonly Sprite Finger =
        Draw("Finger",
            "M24 8 a5.5 5.5 0 0 1 11 0 V27 l13 3 c5 1.2 7 4 6.5 9 L52 52 c-.8 4.5 -3 7 -8 7 H31 c-4 0 -6 -1.5 -8 -4.5 L10 39 c-3 -5 2 -8.5 6 -5.5 l8 6.5 Z");

    public static readonly Vector2 FingerTip = new(0.465f, 0.91f);

    /// <summary>An arrow that points up. Its shaft makes clear which end is the head.</summary>
    public static readonly Sprite Arrow = Draw("Arrow", "M32 4 L57 32 H41 V60 H23 V32 H7 Z");

    private static DrawnSprite Draw(string name, string shape) => new(new(Grid), canvas =>
    {
        canvas.Translate(4, 4);
        using var path = SKPath.ParseSvgPathData(shape);
        using var paint =
            new SKPaint { Color = new(0x11, 0x18, 0x1D), IsAntialias = true, IsStroke = true, StrokeWidth = Edge, StrokeJoin = SKStrokeJoin.Round };
        canvas.DrawPath(path, paint);
        paint.Color = SKColors.White;
        paint.IsStroke = false;
        canvas.DrawPath(path, paint);
    }, name: name);
}
