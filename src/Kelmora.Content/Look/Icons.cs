using System.Globalization;
using System.Runtime.CompilerServices;
using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Content.Look;

/// <summary>
/// Flat white shapes on a grid of 64 units, tinted where they are used. Texts show them by name: "&lt;icon=Coin&gt; 50".
/// </summary>
/// <remarks>
/// An icon is a row of steps divided by " ; ": F fills a path, S6 strokes it 6 wide with round ends, X cuts a filled path
/// out, Y4 cuts a stroke out. Paths are written as in SVG.
/// </remarks>
public static partial class Icons
{
    private const float Grid = 64;

    // The list has no initial value, because icons in other files may have been added before.
    private static List<Sprite>? _all;

    /// <summary>A tick on a disc, for "done" on a coloured ground.</summary>
    public static readonly Sprite TickOnDisc = Icon("F M5 32 a27 27 0 1 0 54 0 a27 27 0 1 0 -54 0 Z ; Y7 M17 33.5 L27.5 44 L47 21.5");

    public static IReadOnlyList<Sprite> All => _all!;

    /// <summary>Registers the icons, so that texts can show them.</summary>
    public static void Register()
    {
        foreach (var icon in All)
            InlineIcons.Register(icon.Name, icon);
    }

    private static DrawnSprite Icon(string steps, [CallerMemberName] string name = "")
    {
        var icon = new DrawnSprite(new(Grid), canvas => Draw(canvas, steps), name: name);
        (_all ??= []).Add(icon);
        return icon;
    }

    private static void Draw(SKCanvas canvas, string steps)
    {
        foreach (var step in steps.Split(" ; "))
        {
            var space = step.IndexOf(' ');
            var isStroke = step[0] is 'S' or 'Y';
            using var path = SKPath.ParseSvgPathData(step[(space + 1)..]);
            using var paint = new SKPaint
            {
                Color = SKColors.White, IsAntialias = true, IsStroke = isStroke,
                StrokeWidth = isStroke ? float.Parse(step.AsSpan(1, space - 1), CultureInfo.InvariantCulture) : 0,
                StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
                BlendMode = step[0] is 'X' or 'Y' ? SKBlendMode.Clear : SKBlendMode.SrcOver,
            };
            canvas.DrawPath(path, paint);
        }
    }
}
