/*
 * Holds the icons of the buildings as strings of SVG path data, given to Icon when the class is
 * initialised; shapes that belong together repeat the same centres and edges in separate parts, so
 * they have to be moved together.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of the buildings.
partial class Icons
{
    /// <summary>
    /// Both circles are centred on (24, 24): the start is the centre less the radius, 24 - 17 = 7
    /// and 24 - 10 = 14. The line at 42.5 runs midway between the bar that ends at 41 and the one
    /// that starts at 44.
    /// </summary>
    public static readonly Sprite Mint = Icon(
        "F M7 24 a17 17 0 1 0 34 0 a17 17 0 1 0 -34 0 Z ; Y4.5 M14 24 a10 10 0 1 0 20 0 a10 10 0 1 0 -20 0 Z ; F M20 44 H58 V51 H20 Z" +
        " ; F M26 54 H58 V60 H26 Z ; F M34 35 H58 V41 H34 Z ; Y3 M20 42.5 H58");
    /// <summary>
    /// The large circles touch at x = 32, centred on 19 and 45. The small ones share those centres,
    /// so a change of radius needs a new start, too.
    /// </summary>
    public static readonly Sprite Windup = Icon(
        "F M6 18 a13 13 0 1 0 26 0 a13 13 0 1 0 -26 0 Z ; F M32 18 a13 13 0 1 0 26 0 a13 13 0 1 0 -26 0 Z" +
        " ; X M13 18 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z ; X M39 18 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z ; F M28 24 H36 V56 H28 Z" +
        " ; F M20 50 H44 V58 H20 Z");
    /// <summary>
    /// The outer box spans 10 to 54 and the inner one 17 to 47, which leaves a rim of 7 at either
    /// side. The second row of the list is the first moved down by 14.
    /// </summary>
    public static readonly Sprite Works = Icon(
        "F M15 10 h34 a5 5 0 0 1 5 5 v39 a5 5 0 0 1 -5 5 h-34 a5 5 0 0 1 -5 -5 v-39 a5 5 0 0 1 5 -5 Z" +
        " ; X M19 19 h26 a2 2 0 0 1 2 2 v29 a2 2 0 0 1 -2 2 h-26 a2 2 0 0 1 -2 -2 v-29 a2 2 0 0 1 2 -2 Z" +
        " ; F M25 4 h14 a3 3 0 0 1 3 3 v6 a3 3 0 0 1 -3 3 h-14 a3 3 0 0 1 -3 -3 v-6 a3 3 0 0 1 3 -3 Z" +
        " ; S4.5 M23 29 L27 33 L33 25 M23 43 L27 47 L33 39 M38 30 H42 M38 44 H42");
    /// <summary>
    /// Two stars of four points. The large one has its tips 24 from (30, 28), the small one 11 from
    /// (50, 51).
    /// </summary>
    public static readonly Sprite Polisher =
        Icon("F M30 4 L36 22 L54 28 L36 34 L30 52 L24 34 L6 28 L24 22 Z ; F M50 40 L53 48 L61 51 L53 54 L50 62 L47 54 L39 51 L47 48 Z");
    /// <summary>
    /// The second curl of steam is the first moved right by 14.
    /// </summary>
    public static readonly Sprite Tea = Icon(
        "F M8 24 H46 V40 A14 14 0 0 1 32 54 H22 A14 14 0 0 1 8 40 Z ; S5 M46 28 H50 A7 7 0 0 1 50 42 H45" +
        " ; S4.5 M20 6 C15 11 25 12 20 18 M34 6 C29 11 39 12 34 18");
    public static readonly Sprite Ear =
        Icon("F M8 12 C8 40 26 54 52 52 Z ; S5 M30 32 L45 17 ; F M41 15 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 Z ; F M20 44 L12 60 H34 L30 50 Z");
    public static readonly Sprite Outfitter = Icon("F M22 8 C26 14 38 14 42 8 L60 18 L53 32 L46 29 V57 H18 V29 L11 32 L4 18 Z");
    /// <summary>
    /// Six sockets of radius 4.5 stand at x = 18, 32 and 46 and y = 20 and 44. The cords start and
    /// end on socket centres, so moving a socket means moving its cord; the second cord is a curve
    /// whose points all lie on x = 46, hence straight.
    /// </summary>
    public static readonly Sprite Switchboard = Icon(
        "F M11 8 h42 a5 5 0 0 1 5 5 v38 a5 5 0 0 1 -5 5 h-42 a5 5 0 0 1 -5 -5 v-38 a5 5 0 0 1 5 -5 Z" +
        " ; X M13.5 20 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z M27.5 20 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z" +
        " M41.5 20 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z M13.5 44 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z" +
        " M27.5 44 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z M41.5 44 a4.5 4.5 0 1 0 9 0 a4.5 4.5 0 1 0 -9 0 Z" +
        " ; Y4 M18 20 C18 34 32 30 32 44 M46 20 C46 32 46 32 46 44");
    public static readonly Sprite Nest = Icon("F M12 8 H52 L47 28 H17 Z ; F M28 28 H36 V60 H28 Z ; S4.5 M18 36 H46 M18 47 H46 ; Y3 M12 17 H52");
    public static readonly Sprite DinnerBell =
        Icon("F M32 8 Q14 10 14 34 V42 L8 50 H56 L50 42 V34 Q50 10 32 8 Z ; F M24 53 H40 Q38 61 32 61 Q26 61 24 53 Z ; Y3 M22 38 Q22 22 30 17");
    public static readonly Sprite Mine = Icon("S6 M8 22 C22 4 42 4 56 22 ; F M28 12 H36 L35 60 H29 Z ; F M44 44 L53 40 L60 50 L54 60 H42 L38 52 Z");
}
