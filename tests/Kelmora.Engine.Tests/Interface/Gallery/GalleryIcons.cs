/*
 * Draws the icons of the sample style in code instead of loading them. Each field passes a drawing
 * action to Icon, which wraps it in a sprite of 64 by 64 and gives it the canvas and a fresh white
 * paint. An action may change that paint as it goes, so the order of its steps matters: solid
 * shapes come first, then the paint is switched to cut details out of them.
 */
using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Flat white shapes on a grid of 64 units, tinted where they are used.</summary>
internal static class GalleryIcons
{
    public static readonly Sprite Coin = Icon("Coin", (canvas, paint) =>
    {
        canvas.DrawCircle(32, 32, 24, paint);
        // Clear erases what is already on the canvas, so the disc has to be drawn before. The gap
        // shows whatever lies behind the icon.
        paint.BlendMode = SKBlendMode.Clear;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 5;
        // A stroke of 5 on a radius of 15 cuts from 12.5 to 17.5, which leaves a rim out to 24 and
        // a solid middle.
        canvas.DrawCircle(32, 32, 15, paint);
    });

    public static readonly Sprite Gem = Icon("Gem", (canvas, paint) =>
    {
        canvas.DrawPath(Path("M18 12 H46 L58 28 L32 56 L6 28 Z"), paint);
        paint.BlendMode = SKBlendMode.Clear;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 3.5f;
        canvas.DrawPath(Path("M6 28 H58 M22 28 L32 54 L42 28 L32 13 Z"), paint);
    });

    public static readonly Sprite Tower = Icon("Tower", (canvas, paint) =>
        canvas.DrawPath(Path("M14 8 H22 V16 H28 V8 H36 V16 H42 V8 H50 V26 L44 32 V50 H50 V58 H14 V50 H20 V32 L14 26 Z"), paint));

    public static readonly Sprite Shield = Icon("Shield", (canvas, paint) =>
        canvas.DrawPath(Path("M32 6 L54 14 V30 C54 44 44 54 32 58 C20 54 10 44 10 30 V14 Z"), paint));

    public static readonly Sprite Crate = Icon("Crate", (canvas, paint) =>
    {
        canvas.DrawRoundRect(8, 12, 48, 42, 5, 5, paint);
        paint.BlendMode = SKBlendMode.Clear;
        // The band runs from 25 to 29 and the square below from 21 to 33, so both are centred on a
        // height of 27.
        canvas.DrawRect(8, 25, 48, 4, paint);
        canvas.DrawRoundRect(26, 21, 12, 12, 3, 3, paint);
    });

    public static readonly Sprite Heart = Icon("Heart", (canvas, paint) =>
        canvas.DrawPath(Path("M32 56 C10 40 6 30 8 21 C11 9 26 8 32 20 C38 8 53 9 56 21 C58 30 54 40 32 56 Z"), paint));

    public static readonly Sprite Tick = Icon("Tick", (canvas, paint) =>
    {
        // The path is open, and with the default fill it would come out as a solid triangle
        // instead of a tick.
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 9;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(Path("M14 34 L27 47 L51 18"), paint);
    });

    public static readonly Sprite Flash = Icon("Flash", (canvas, paint) => canvas.DrawPath(Path("M38 4 L12 36 H28 L24 60 L52 26 H35 Z"), paint));

    /// <summary>
    /// Builds a new array on every read, while the sprites in it are the shared ones.
    /// </summary>
    public static Sprite[] All => [Tower, Shield, Crate, Heart, Flash, Gem, Coin, Tick];

    private static DrawnSprite Icon(string name, Action<SKCanvas, SKPaint> draw) => new(new(64, 64), canvas =>
    {
        // Made anew for every drawing, so a blend mode or stroke set by one icon cannot carry over
        // to another.
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        draw(canvas, paint);
    }, name: name);

    /// <summary>
    /// SkiaSharp returns null for an outline that it cannot parse, and drawing that path then
    /// throws.
    /// </summary>
    private static SKPath Path(string outline) => SKPath.ParseSvgPathData(outline);
}
