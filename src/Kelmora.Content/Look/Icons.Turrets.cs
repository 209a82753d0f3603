/*
 * Draws the turrets as step texts on the 64-unit grid; Icon turns them into sprites and adds them
 * to the list behind All while the class is initialised. A sprite takes its name from its field,
 * so renaming a field also changes the name by which texts show the icon. Steps are painted in
 * order, so a cut clears only what was drawn before it.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of the turrets, which all have the same foot.
partial class Icons
{
    public static readonly Sprite Popgun =
        Icon("F M8 20 H36 V34 H8 Z ; F M36 23 H50 V31 H36 Z ; F M52 27 a4 4 0 1 0 8 0 a4 4 0 1 0 -8 0 Z ; F M18 36 H32 V42 H18 Z ; F M22 44 H38 L43 58 H17 Z");
    /// <summary>
    /// The X step clears a hole of radius 3 around (13, 22), so it must come after the body that it
    /// pierces.
    /// </summary>
    public static readonly Sprite Stapler =
        Icon("F M6 12 L58 22 V30 H6 Z ; F M12 33 H56 V39 H12 Z ; X M10 22 a3 3 0 1 0 6 0 a3 3 0 1 0 -6 0 Z ; F M22 44 H38 L43 58 H17 Z");
    public static readonly Sprite Nailer =
        Icon("F M6 16 H34 V38 H6 Z ; F M34 17 H48 V21 H34 Z M34 25 H58 V29 H34 Z M34 33 H48 V37 H34 Z ; F M22 44 H38 L43 58 H17 Z");
    /// <summary>
    /// The second string has to begin with " ; ", or its first disc would be read as part of the
    /// step before.
    /// </summary>
    public static readonly Sprite Sprinkler = Icon(
        "F M8 22 H36 V36 H8 Z ; F M36 20 L46 16 V42 L36 38 Z ; F M50.5 16 a3.5 3.5 0 1 0 7 0 a3.5 3.5 0 1 0 -7 0 Z" +
        " ; F M53.5 28 a3.5 3.5 0 1 0 7 0 a3.5 3.5 0 1 0 -7 0 Z ; F M50.5 41 a3.5 3.5 0 1 0 7 0 a3.5 3.5 0 1 0 -7 0 Z ; F M22 44 H38 L43 58 H17 Z");
    public static readonly Sprite Foghorn = Icon("F M6 24 H22 L50 8 V46 L22 36 H6 Z ; S4.5 M57 18 V36 ; F M22 44 H38 L43 58 H17 Z");
    public static readonly Sprite Welder =
        Icon("F M6 20 H30 V36 H6 Z ; F M30 24 L44 26 V30 L30 32 Z ; F M54 14 L56 24 L63 28 L56 32 L54 42 L51 32 L45 28 L51 24 Z ; F M22 44 H38 L43 58 H17 Z");
    public static readonly Sprite Slingshot = Icon(
        "S7 M30 44 V32 C18 30 14 22 14 10 M30 32 C42 30 46 22 46 10 ; S3.5 M14 12 L30 20 L46 12 ; F M24 17 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z" +
        " ; F M22 44 H38 L43 58 H17 Z");
    public static readonly Sprite ArcLamp = Icon(
        "F M20 14 a10 10 0 1 0 20 0 a10 10 0 1 0 -20 0 Z ; F M26 24 H34 V44 H26 Z ; S4 M44 8 L52 14 L46 20 L56 28 M16 8 L8 14 L14 20 L4 28" +
        " ; F M22 44 H38 L43 58 H17 Z");
    /// <summary>
    /// The teeth overlap the disc to join it: its top is at 24 - 17 = 7, and the upper tooth runs
    /// from 2 to 8.
    /// </summary>
    public static readonly Sprite Thresher = Icon(
        "F M13 24 a17 17 0 1 0 34 0 a17 17 0 1 0 -34 0 Z ; X M24 24 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z" +
        " ; S5 M30 2 V8 M30 40 V46 M8 24 H14 M46 24 H52 M14 8 L19 13 M41 35 L46 40 M46 8 L41 13 M19 35 L14 40 ; F M22 44 H38 L43 58 H17 Z");
    public static readonly Sprite Searchlight =
        Icon("F M8 14 H28 L36 8 V40 L28 34 H8 Z ; S4.5 M43 14 L60 8 M43 24 H62 M43 34 L60 40 ; F M22 44 H38 L43 58 H17 Z");
    /// <summary>
    /// The rays stay clear of the disc: the upper one ends at 7 + 2.5 for its round end = 9.5, and
    /// the disc begins at 12.
    /// </summary>
    public static readonly Sprite Sunlamp = Icon(
        "F M18 24 a12 12 0 1 0 24 0 a12 12 0 1 0 -24 0 Z ; S5 M30 3 V7 M10 24 H6 M54 24 H50 M16 10 L13 7 M44 10 L47 7 M16 38 L13 41 M44 38 L47 41" +
        " ; F M22 44 H38 L43 58 H17 Z");
    /// <summary>
    /// This one has a wider foot of its own, 36 units at the base instead of 26, which starts 3
    /// below the body.
    /// </summary>
    public static readonly Sprite GreatLamp = Icon(
        "F M18 16 L30 4 L42 16 Z ; F M20 19 H40 V36 H20 Z ; X M27 22 H33 V33 H27 Z ; S4.5 M10 20 L2 16 M10 32 L2 36 M50 20 L58 16 M50 32 L58 36" +
        " ; F M16 39 H44 L48 60 H12 Z");
}
