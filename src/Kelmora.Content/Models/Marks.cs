using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Models;

/// <summary>Marks that stay on the ground for a while.</summary>
public static class Marks
{
    /// <summary>The mark of a bullet that hit the ground.</summary>
    public static Sprite Scuff { get; } = Blot("Scuff", 28, 0x4A3F30, 0.7f, 7);

    /// <summary>The mark of something that burnt.</summary>
    public static Sprite Scorch { get; } = Blot("Scorch", 90, 0x241F1B, 0.75f, 9);

    /// <summary>The print of a boot that walked up the picture. On the ground, it has a third of this size.</summary>
    public static Sprite Footprint { get; } =
        new DrawnSprite(new(70, 140), static canvas => DrawBoot(canvas, new SKColor(0x2A2118 | 0x60u << 24)), name: "Footprint");

    /// <summary>The prints of two boots on either side of a ribbon.</summary>
    public static Sprite Steps { get; } = new DrawnSprite(new(480, 300), static canvas =>
    {
        canvas.Scale(1.4f);
        DrawBoot(canvas, SKColors.White);
        canvas.Translate(480 / 1.4f - 70, 300 / 1.4f - 140);
        DrawBoot(canvas, SKColors.White);
    }, name: "Steps");

    /// <summary>The frame around a slot that takes the thing that is carried.</summary>
    public static Sprite SlotSquare { get; } = new DrawnSprite(new(64, 64), static canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true, IsStroke = true, StrokeWidth = 5 };
        canvas.DrawRoundRect(4, 4, 56, 56, 12, 12, paint);
    }, name: "Slot square");

    private static void DrawBoot(SKCanvas canvas, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawRoundRect(11, 8, 48, 75, 24, 31, paint);
        canvas.DrawRoundRect(17, 94, 36, 38, 13, 13, paint);
    }

    /// <summary>An uneven patch of straight edges.</summary>
    private static Sprite Blot(string name, float size, uint color, float alpha, int corners) => new DrawnSprite(new(size, size), canvas =>
    {
        using var paint = new SKPaint { Color = new SKColor(color | (uint)(alpha * 255) << 24), IsAntialias = true };
        var points = new SKPoint[corners];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            var radius = size * (i % 2 == 0 ? 0.46f : 0.32f);
            points[i] = new SKPoint(size / 2 + sin * radius, size / 2 + cos * radius);
        }
        using var outline = new SKPathBuilder();
        outline.AddPoly(points, true);
        using var path = outline.Detach();
        canvas.DrawPath(path, paint);
    }, name: name);
}
