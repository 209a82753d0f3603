using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Look;

/// <summary>Flat white shapes on a grid of 64 units, tinted where they are used.</summary>
public static class Icons
{
    public static readonly Sprite Coin = Icon("Coin", static (canvas, paint) =>
    {
        canvas.DrawCircle(32, 32, 24, paint);
        paint.BlendMode = SKBlendMode.Clear;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 5;
        canvas.DrawCircle(32, 32, 15, paint);
    });

    public static readonly Sprite Gem = Icon("Gem", static (canvas, paint) =>
    {
        canvas.DrawPath(SKPath.ParseSvgPathData("M18 12 H46 L58 28 L32 56 L6 28 Z"), paint);
        paint.BlendMode = SKBlendMode.Clear;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 3.5f;
        canvas.DrawPath(SKPath.ParseSvgPathData("M6 28 H58 M22 28 L32 54 L42 28 L32 13 Z"), paint);
    });

    public static readonly Sprite Sun = Icon("Sun", static (canvas, paint) =>
    {
        canvas.DrawCircle(32, 32, 13, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 5;
        paint.StrokeCap = SKStrokeCap.Round;
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 4);
            canvas.DrawLine(32 + cos * 20, 32 + sin * 20, 32 + cos * 26, 32 + sin * 26, paint);
        }
    });

    public static readonly Sprite Moon = Icon("Moon", static (canvas, paint) =>
        canvas.DrawPath(SKPath.ParseSvgPathData("M38 8 A25 25 0 1 0 56 42 A21 21 0 0 1 38 8 Z"), paint));

    /// <summary>Three quarters of a ring, to be turned while something is on its way.</summary>
    public static readonly Sprite Spinner = Icon("Spinner", static (canvas, paint) =>
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 7;
        paint.StrokeCap = SKStrokeCap.Round;
        canvas.DrawArc(new SKRect(10, 10, 54, 54), -90, 270, false, paint);
    });

    /// <summary>Done.</summary>
    public static readonly Sprite Tick = Icon("Tick", static (canvas, paint) => DrawTick(canvas, paint));

    /// <summary>The same on a disc, for where colours stand around it.</summary>
    public static readonly Sprite TickOnDisc = Icon("TickOnDisc", static (canvas, paint) =>
    {
        canvas.DrawCircle(32, 32, 27, paint);
        paint.BlendMode = SKBlendMode.Clear;
        canvas.Translate(8, 8);
        canvas.Scale(0.75f);
        DrawTick(canvas, paint);
    });

    /// <summary>Makes the icons known to texts, as in "&lt;icon=Coin&gt; 50".</summary>
    public static void Register()
    {
        InlineIcons.Register("Coin", Coin);
        InlineIcons.Register("Gem", Gem);
        InlineIcons.Register("Sun", Sun);
        InlineIcons.Register("Moon", Moon);
    }

    private static void DrawTick(SKCanvas canvas, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 9;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(SKPath.ParseSvgPathData("M12 34 L26 48 L52 18"), paint);
    }

    private static DrawnSprite Icon(string name, Action<SKCanvas, SKPaint> draw) => new(new(64, 64), canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        draw(canvas, paint);
    }, name: name);
}
