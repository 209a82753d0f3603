/*
 * Draws a watch tower from vector shapes and hands it out in two forms: a sprite of 160 by 200,
 * and a square icon with the tower and a lit lamp on a dark plate. Both go through DrawTower,
 * which clears pixels to make the window and the door, so whoever paints something beneath the
 * tower must give it a layer of its own.
 */
using System.Runtime.InteropServices;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Look;

/// <summary>The sign of the game: a watch tower with its lamp lit.</summary>
public static class Emblem
{
    private const int IconSize = 128;

    internal static readonly Sprite Tower = new DrawnSprite(new(160, 200), DrawTower, name: "Tower");

    /// <summary>Draws the icon for the window, the task bar and the program's file.</summary>
    public static Picture DrawIcon(int size = IconSize)
    {
        using var bitmap = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        // The canvas is closed before the pixels are read below.
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { Color = new SKColor(0x11, 0x18, 0x1D), IsAntialias = true })
        {
            canvas.Clear();
            // From here on the shapes are laid out for 128 units, whatever size was asked for.
            canvas.Scale((float)size / IconSize);
            canvas.DrawRoundRect(0, 0, IconSize, IconSize, 24, 24, paint);
            // The layer confines the clearing in DrawTower to the tower; without it the window and
            // door would be cut through the plate too. Restore also undoes the shift and scale, so
            // the lamp is placed in icon units.
            canvas.SaveLayer();
            canvas.Translate(16, 4);
            canvas.Scale(0.6f);
            DrawTower(canvas);
            canvas.Restore();
            // The lamp fills the window: its left edge at 68 in the tower lands at 16 + 68 * 0.6 =
            // 56.8, its top at 4 + 86 * 0.6 = 55.6.
            paint.Color = new SKColor(0xFF, 0xC4, 0x6B);
            canvas.DrawRect(57, 55, 14, 10, paint);
        }
        // The pixels are copied out because the bitmap is disposed on return.
        return new Picture(size, size, MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan()).ToArray());
    }

    private static void DrawTower(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var tower = SKPath.ParseSvgPathData("M50 60 H110 L118 74 H42 Z M52 80 H108 V108 H52 Z M56 112 H104 L122 196 H106 L98 158 H62 L54 196 H38 Z");
        using var door = SKPath.ParseSvgPathData("M66 120 H94 L97 150 H63 Z");
        canvas.DrawPath(tower, paint);
        canvas.DrawRect(77, 20, 6, 40, paint);
        paint.BlendMode = SKBlendMode.Clear;
        canvas.DrawRect(68, 86, 24, 16, paint);
        canvas.DrawPath(door, paint);
    }
}
