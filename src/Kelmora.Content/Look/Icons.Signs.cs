/*
 * Holds the icons of controls and signs as strings of SVG path data for Icon, many of them
 * mirrored about x = 32, so that a change on one side needs its match on the other.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of controls and of signs.
partial class Icons
{
    public static readonly Sprite Menu = Icon("S7 M12 18 H52 M12 32 H52 M12 46 H52");
    public static readonly Sprite Close = Icon("S8 M16 16 L48 48 M48 16 L16 48");
    public static readonly Sprite Left = Icon("S9 M40 12 L20 32 L40 52");
    /// <summary>
    /// Left mirrored about 32: 40 becomes 24, and 20 becomes 44.
    /// </summary>
    public static readonly Sprite Right = Icon("S9 M24 12 L44 32 L24 52");
    public static readonly Sprite Down = Icon("S9 M12 22 L32 42 L52 22");
    public static readonly Sprite Tick = Icon("S9 M12 34 L26 48 L52 18");
    /// <summary>
    /// The shackle's ends are 24 apart, twice its radius of 12, so the arc is exactly half a circle
    /// and peaks at y = 8.
    /// </summary>
    public static readonly Sprite Lock = Icon(
        "F M17 28 h30 a5 5 0 0 1 5 5 v20 a5 5 0 0 1 -5 5 h-30 a5 5 0 0 1 -5 -5 v-20 a5 5 0 0 1 5 -5 Z ; S6 M20 28 V20 A12 12 0 0 1 44 20 V28" +
        " ; X M27.5 41 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z ; Y4 M32 42 V49");
    public static readonly Sprite Notify =
        Icon("F M6 32 a26 26 0 1 0 52 0 a26 26 0 1 0 -52 0 Z ; X M28 14 H36 L34.5 37 H29.5 Z ; X M27.8 45 a4.2 4.2 0 1 0 8.4 0 a4.2 4.2 0 1 0 -8.4 0 Z");
    /// <summary>
    /// The dot has the size of the one in Notify and the same x, 27.8 + 4.2 = 32, but sits above
    /// the bar, not below it.
    /// </summary>
    public static readonly Sprite Info =
        Icon("F M6 32 a26 26 0 1 0 52 0 a26 26 0 1 0 -52 0 Z ; X M28.5 27 H35.5 V49 H28.5 Z ; X M27.8 18.5 a4.2 4.2 0 1 0 8.4 0 a4.2 4.2 0 1 0 -8.4 0 Z");
    public static readonly Sprite Bin = Icon(
        "F M14 20 H50 L46 58 H18 Z ; F M12 11 h40 a2 2 0 0 1 2 2 v2 a2 2 0 0 1 -2 2 h-40 a2 2 0 0 1 -2 -2 v-2 a2 2 0 0 1 2 -2 Z" +
        " ; F M25 5 h14 v7 h-14 Z ; Y4 M26 28 L27.5 50 M38 28 L36.5 50");
    /// <summary>
    /// The lower arrow is the upper one moved down by 20.
    /// </summary>
    public static readonly Sprite Upgrade = Icon("S8 M12 34 L32 14 L52 34 M12 54 L32 34 L52 54");
    public static readonly Sprite Sell = Icon("F M6 30 L30 6 H54 V30 L30 58 Z ; X M39 17 a5 5 0 1 0 10 0 a5 5 0 1 0 -10 0 Z");
    public static readonly Sprite Clock = Icon("F M6 32 a26 26 0 1 0 52 0 a26 26 0 1 0 -52 0 Z ; Y5 M32 15 V33 L43 40");
    /// <summary>
    /// The slanted rays are as long as the straight ones: 32 - 13.6 = 18.4 on both axes is 26 from
    /// the centre, and 32 - 17 = 15 on both is about 21.
    /// </summary>
    public static readonly Sprite Sun = Icon(
        "F M19 32 a13 13 0 1 0 26 0 a13 13 0 1 0 -26 0 Z" +
        " ; S5 M32 6 V11 M32 53 V58 M6 32 H11 M53 32 H58 M13.6 13.6 L17 17 M47 47 L50.4 50.4 M13.6 50.4 L17 47 M47 17 L50.4 13.6");
    /// <summary>
    /// Two arcs share their ends. The long one of radius 25 is the outer edge; the short one of
    /// radius 21 bends to the same side and leaves a crescent. With its sweep flag at 0 it would
    /// bulge outward and close the shape to nearly a full disc.
    /// </summary>
    public static readonly Sprite Moon = Icon("F M38 8 A25 25 0 1 0 56 42 A21 21 0 0 1 38 8 Z");

    public static readonly Sprite Alarm =
        Icon("F M32 6 L60 56 H4 Z ; X M28.5 24 H35.5 L34 42 H30 Z ; X M28.4 48.5 a3.6 3.6 0 1 0 7.2 0 a3.6 3.6 0 1 0 -7.2 0 Z");
    /// <summary>
    /// The right figure is the left one moved by 32. The line before the middle figure follows that
    /// figure's outline closely, so the two curves must be changed together.
    /// </summary>
    public static readonly Sprite Wave = Icon(
        "F M10 26 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z ; F M6 54 C6 40 10 35 16 35 C22 35 26 40 26 54 Z ; F M42 26 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z" +
        " ; F M38 54 C38 40 42 35 48 35 C54 35 58 40 58 54 Z ; Y4 M21 54 C21 33 25 27 32 27 C39 27 43 33 43 54" +
        " ; F M24 16 a8 8 0 1 0 16 0 a8 8 0 1 0 -16 0 Z ; F M20 58 C20 36 25 28 32 28 C39 28 44 36 44 58 Z");
    /// <summary>
    /// One outline, mirrored about 32: 8 pairs with 56, 4 with 60, 25 with 39.
    /// </summary>
    public static readonly Sprite Heart = Icon("F M32 56 C8 38 4 28 6 19 C9 7 25 6 32 18 C39 6 55 7 58 19 C60 28 56 38 32 56 Z");
}
