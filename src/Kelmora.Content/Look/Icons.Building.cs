/*
 * Holds icons as strings that Icon turns into sprites when the class is initialised. A string is a
 * row of parts split by " ; ", and a part is a mark such as F or S6 followed by SVG path data. C#
 * sets no order between the static fields of different files of a partial class, so an icon here
 * must not be built from one in another file.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons for building, placing and ordering.
partial class Icons
{
    public static readonly Sprite Build = Icon("F M8 18 L20 6 H40 L47 13 L41 19 L36 16 L29 23 L22 16 L17 21 L14 24 Z ; F M27 27 L33 21 L58 47 L51 55 Z");
    /// <summary>
    /// One outline for all four arrows, mirrored about 32: 4 pairs with 60, 15 with 49, 22 with 42,
    /// 28 with 36. Change both of a pair.
    /// </summary>
    public static readonly Sprite Move =
        Icon("F M32 4 L42 15 H36 V28 H49 V22 L60 32 L49 42 V36 H36 V49 H42 L32 60 L22 49 H28 V36 H15 V42 L4 32 L15 22 V28 H28 V15 H22 Z");
    /// <summary>
    /// The ring has radius 18 about (32, 32), so it crosses the lines at 14 and 50. It takes two
    /// half arcs, since SVG drops an arc that ends where it starts.
    /// </summary>
    public static readonly Sprite Attack = Icon("S6 M14 32 a18 18 0 1 0 36 0 a18 18 0 1 0 -36 0 Z ; S6 M32 4 V20 M32 44 V60 M4 32 H20 M44 32 H60");
    public static readonly Sprite Turret = Icon("F M14 14 H34 V18 H58 V26 H34 V32 H14 Z ; F M20 34 H30 L33 46 H17 Z ; F M9 48 H41 V56 H9 Z");
    public static readonly Sprite Building = Icon("F M8 26 L32 8 L56 26 V56 H8 Z ; X M26 38 H38 V56 H26 Z ; X M15 30 h8 v8 h-8 Z M41 30 h8 v8 h-8 Z");
    /// <summary>
    /// The box starts after its rounded corner, so it spans 8 to 56 across (11 - 3 to 53 + 3) and
    /// 20 to 58 down.
    /// </summary>
    public static readonly Sprite Crate = Icon(
        "F M11 20 h42 a3 3 0 0 1 3 3 v32 a3 3 0 0 1 -3 3 h-42 a3 3 0 0 1 -3 -3 v-32 a3 3 0 0 1 3 -3 Z ; Y4 M8 32 H56 ; F M27 20 H37 V58 H27 Z" +
        " ; Y3 M25.5 20 V58 M38.5 20 V58 ; S5 M32 18 C22 16 16 4 24 5 C30 6 32 12 32 18 C32 12 34 6 40 5 C48 4 42 16 32 18");
    public static readonly Sprite Supply = Icon(
        "F M6 26 A26 22 0 0 1 58 26 C54 23 48 23 45 26 C41 23 36 23 32 26 C28 23 23 23 19 26 C16 23 10 23 6 26 Z" +
        " ; S3.5 M8 27 L25 44 M56 27 L39 44 M32 27 V44 ; F M24 42 h16 a2 2 0 0 1 2 2 v13 a2 2 0 0 1 -2 2 h-16 a2 2 0 0 1 -2 -2 v-13 a2 2 0 0 1 2 -2 Z");
    /// <summary>
    /// Three quarters of a circle about (32, 32), clockwise from the top to the left; the gap is
    /// the upper left quarter.
    /// </summary>
    public static readonly Sprite Spinner = Icon("S7 M32 10 A22 22 0 1 1 10 32");
    public static readonly Sprite Fuse = Icon(
        "F M5 32 a12 12 0 1 0 24 0 a12 12 0 1 0 -24 0 Z ; F M35 32 a12 12 0 1 0 24 0 a12 12 0 1 0 -24 0 Z" +
        " ; S5 M22 14 C28 6 36 6 42 14 M22 50 C28 58 36 58 42 50 ; X M13 32 h8 M17 28 v8");
}
