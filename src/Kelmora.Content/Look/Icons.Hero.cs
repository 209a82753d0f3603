/*
 * Holds the icons of weapons, lamps, throwables and gear as strings of SVG path data for Icon;
 * capital letters in them take absolute coordinates and small ones steps from the last point, so a
 * shape written in steps moves by its first point alone.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of what the hero wears and throws.
partial class Icons
{
    public static readonly Sprite Rifle = Icon("F M4 26 H44 V22 H50 V26 H62 V32 H46 L40 38 H32 L28 50 H18 L22 38 H14 L4 44 Z");
    public static readonly Sprite Sprayer = Icon(
        "F M22 32 H46 C50 36 52 40 52 46 V58 H16 V46 C16 40 18 36 22 32 Z ; F M28 24 H40 V30 H28 Z" +
        " ; F M18 8 H46 L50 16 V22 H26 L22 30 L17 28 L20 18 H18 Z ; S4 M11 9 L4 6 M11 14 H3 M11 19 L4 22");
    /// <summary>
    /// The two small blocks join the sight to the barrel. They run from 23 to 29 while the gap is
    /// 24 to 28, and the overlap of 1 at both ends keeps a seam from showing.
    /// </summary>
    public static readonly Sprite LongBarrel = Icon(
        "F M2 31 H14 L18 28 H38 V30 H62 V35 H38 L34 39 H26 L23 51 H15 L18 39 H13 L2 47 Z ; F M12 17 L20 19 H32 L40 17 V26 L32 24 H20 L12 26 Z" +
        " ; F M21 23 H25 V29 H21 Z M29 23 H33 V29 H29 Z");
    public static readonly Sprite HotLamp = Icon(
        "F M14 22 H50 V26 L40 37 V60 H24 V37 L14 26 Z ; X M29 42 H35 V50 H29 Z ; S4.5 M32 15 V4 M19 15 L14 6 M45 15 L50 6");
    /// <summary>
    /// S carries a curve on by mirroring the last control point: (46, 20) about (50, 16) gives (54,
    /// 12), so the wave has no kink. The three waves are one shape, 16 apart.
    /// </summary>
    public static readonly Sprite FogLamp = Icon(
        "F M32 10 V54 C14 54 6 44 6 32 C6 20 14 10 32 10 Z" +
        " ; S4.5 M40 16 C44 12 46 20 50 16 S56 20 60 16 M40 32 C44 28 46 36 50 32 S56 36 60 32 M40 48 C44 44 46 52 50 48 S56 52 60 48");
    /// <summary>
    /// The cords end at 44, one unit inside the basket that starts at 43, so no gap opens between
    /// them.
    /// </summary>
    public static readonly Sprite SkyTorch = Icon(
        "F M12 19 C12 9 21 3 32 3 C43 3 52 9 52 19 C52 27 45 32 40 37 H24 C19 32 12 27 12 19 Z ; Y3 M26 3 C20 12 22 26 28 37 M38 3 C44 12 42 26 36 37" +
        " ; S2.5 M26 37 V44 M38 37 V44 ; F M24 43 H40 V50 H24 Z ; S4.5 M32 56 V61 M22 54 L17 60 M42 54 L47 60");
    public static readonly Sprite Firework =
        Icon("F M26 24 L38 12 C46 6 54 8 56 8 C56 10 58 18 52 26 L40 38 Z ; F M22 27 L37 42 L30 46 L18 34 Z ; S4.5 M18 46 L6 58 M12 40 L6 46 M24 52 L18 58");
    /// <summary>
    /// The cap ends at 15 and the body starts at 18, which keeps them apart. The cross has arms 6
    /// wide and is centred on (32, 37).
    /// </summary>
    public static readonly Sprite Thermos = Icon(
        "F M24 18 h16 a6 6 0 0 1 6 6 v30 a6 6 0 0 1 -6 6 h-16 a6 6 0 0 1 -6 -6 v-30 a6 6 0 0 1 6 -6 Z" +
        " ; F M26 4 h12 a4 4 0 0 1 4 4 v3 a4 4 0 0 1 -4 4 h-12 a4 4 0 0 1 -4 -4 v-3 a4 4 0 0 1 4 -4 Z" +
        " ; X M29 28 H35 V34 H41 V40 H35 V46 H29 V40 H23 V34 H29 Z");
    public static readonly Sprite Flare = Icon("F M27 28 H37 V60 H27 Z ; S5 M32 22 V6 M22 20 L14 10 M42 20 L50 10 M18 30 L8 28 M46 30 L56 28");
    /// <summary>
    /// The ends are 44 apart on a circle 48 across, so two arcs would fit; the flags 1 1 choose the
    /// long one over the top.
    /// </summary>
    public static readonly Sprite AutoFire = Icon("S5 M10 40 A24 24 0 1 1 54 40 ; F M54 52 L44 38 H62 Z ; S5 M32 20 V44 M20 32 H44");
    public static readonly Sprite Bag =
        Icon("F M14 24 C14 18 18 16 22 16 H42 C46 16 50 18 50 24 V58 H14 Z ; S5 M24 16 V11 A4 4 0 0 1 28 7 H36 A4 4 0 0 1 40 11 V16 ; X M20 36 H44 V41 H20 Z");
    public static readonly Sprite Hat = Icon(
        "F M14 36 C14 18 22 10 32 10 C42 10 50 18 50 36 Z" +
        " ; F M10 39 h44 a4 4 0 0 1 4 4 v1 a4 4 0 0 1 -4 4 h-44 a4 4 0 0 1 -4 -4 v-1 a4 4 0 0 1 4 -4 Z ; Y3.5 M27 11 V34 M37 11 V34");
    /// <summary>
    /// The outer and inner rings share their centres, 4 + 12.5 = 10 + 6.5 = 16.5 on the left and
    /// 47.5 on the right.
    /// </summary>
    public static readonly Sprite Sight = Icon(
        "F M4 43 a12.5 12.5 0 1 0 25 0 a12.5 12.5 0 1 0 -25 0 Z ; F M35 43 a12.5 12.5 0 1 0 25 0 a12.5 12.5 0 1 0 -25 0 Z" +
        " ; F M13 10 H24 L28 38 H5 Z M40 10 H51 L59 38 H36 Z M25 20 H39 V32 H25 Z" +
        " ; Y3.5 M10 43 a6.5 6.5 0 1 0 13 0 a6.5 6.5 0 1 0 -13 0 M41 43 a6.5 6.5 0 1 0 13 0 a6.5 6.5 0 1 0 -13 0");
    /// <summary>
    /// The five marks are lines only 0.1 long, which show as dots. Without that 0.1 they would have
    /// no length at all.
    /// </summary>
    public static readonly Sprite Drone = Icon(
        "S5 M8 10 H56 M32 10 V24 ; F M6 24 H58 V31 H54 C52 47 44 56 32 56 C20 56 12 47 10 31 H6 Z" +
        " ; Y5 M22 38 V38.1 M32 38 V38.1 M42 38 V38.1 M27 47 V47.1 M37 47 V47.1");
    /// <summary>
    /// The side pockets mirror each other about 32 and stand 4 clear of the body, which spans 17 to
    /// 47.
    /// </summary>
    public static readonly Sprite Rucksack = Icon(
        "F M17 28 C17 16 23 12 32 12 C41 12 47 16 47 28 V58 H17 Z ; S4.5 M26 13 V9 A3 3 0 0 1 29 6 H35 A3 3 0 0 1 38 9 V13 ; X M24 38 H40 V42 H24 Z" +
        " ; F M4 32 L8.5 20 L13 32 V54 H4 Z M51 32 L55.5 20 L60 32 V54 H51 Z");
}
