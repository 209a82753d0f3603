using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Look;

/// <summary>White shapes that can be stretched and tinted, for panels and controls.</summary>
public static class Shapes
{
    private const float Corner = 10;

    public static readonly Sprite Rounded = Box(Corner);

    /// <summary>The edge of every panel and button.</summary>
    public static readonly Sprite Hairline = Frame(Corner, 1.5f);

    /// <summary>The edge around a selected item.</summary>
    public static readonly Sprite Selection = Frame(Corner, 3);

    /// <summary>A line with round ends.</summary>
    public static readonly Sprite Line = Box(6);

    /// <summary>The outline of a <see cref="Line"/>, for a part that is still empty.</summary>
    public static readonly Sprite OpenLine = Frame(6, 2);

    public static readonly Sprite Switch = Box(22);

    public static readonly Sprite Disc = new DrawnSprite(new(64), static canvas =>
    {
        using var paint = White();
        canvas.DrawCircle(32, 32, 32, paint);
    }, name: "Disc");

    /// <summary>A glow that fades from the middle outwards.</summary>
    public static readonly Sprite Glow = new DrawnSprite(new(256), static canvas =>
    {
        using var light =
            SKShader.CreateRadialGradient(new(128, 128), 128, [SKColors.White, SKColors.White.WithAlpha(90), SKColors.White.WithAlpha(0)], [0, 0.4f, 1],
                SKShaderTileMode.Clamp);
        using var paint = White();
        paint.Shader = light;
        canvas.DrawRect(0, 0, 256, 256, paint);
    }, name: "Glow");

    private static DrawnSprite Box(float radius) => new(new(radius * 2 + 4), canvas =>
    {
        using var paint = White();
        canvas.DrawRoundRect(0, 0, radius * 2 + 4, radius * 2 + 4, radius, radius, paint);
    }, new Edges(radius), "Box");

    private static DrawnSprite Frame(float radius, float width) => new(new(radius * 2 + 4), canvas =>
    {
        using var paint = White();
        paint.IsStroke = true;
        paint.StrokeWidth = width;
        canvas.DrawRoundRect(width / 2, width / 2, radius * 2 + 4 - width, radius * 2 + 4 - width, radius - width / 2, radius - width / 2, paint);
    }, new Edges(radius), "Frame");

    private static SKPaint White() => new() { Color = SKColors.White, IsAntialias = true };
}
