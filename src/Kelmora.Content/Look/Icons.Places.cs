/*
 * Holds the icons of places, and of what is found or done there, as strings of SVG path data for
 * Icon.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of places.
partial class Icons
{
    public static readonly Sprite Base =
        Icon("F M32 8 L39 17 V30 H25 V17 Z ; F M16 30 H48 L56 44 V52 H8 V44 Z ; Y3.5 M8 43 H56 ; S4 M14 17 L19 19 M50 17 L45 19");
    /// <summary>
    /// The side arcs mirror each other, so their sweep flags differ, 0 on the left and 1 on the
    /// right; with equal flags one would bend inward. Both are level with the lamp at y = 17.
    /// </summary>
    public static readonly Sprite Beacon = Icon(
        "F M26 26 H38 L43 57 H21 Z ; F M25 17 a7 7 0 1 0 14 0 a7 7 0 1 0 -14 0 Z ; S4.5 M16 7 A18 18 0 0 0 16 27 M48 7 A18 18 0 0 1 48 27" +
        " ; Y3.5 M23 45 H41 M25 35 H39");
    /// <summary>
    /// The needle looks the same after half a turn about (32, 32): (44, 18) pairs with (20, 46),
    /// and (37, 37) with (27, 27).
    /// </summary>
    public static readonly Sprite Explore =
        Icon("F M6 32 a26 26 0 1 0 52 0 a26 26 0 1 0 -52 0 Z ; X M44 18 L37 37 L20 46 L27 27 Z ; F M28.4 32 a3.6 3.6 0 1 0 7.2 0 a3.6 3.6 0 1 0 -7.2 0 Z");
    public static readonly Sprite Map = Icon("F M6 14 L23 8 V50 L6 56 Z M26 8 L39 14 V56 L26 50 Z M42 14 L58 8 V50 L42 56 Z");
    public static readonly Sprite Exit = Icon("F M10 8 H36 V18 H20 V46 H36 V56 H10 Z ; F M28 27 H42 V17 L58 32 L42 47 V37 H28 Z");
    /// <summary>
    /// The door is that of Exit mirrored about 32, but the arrow is only moved left by 22 and still
    /// points right.
    /// </summary>
    public static readonly Sprite Enter = Icon("F M54 8 H28 V18 H44 V46 H28 V56 H54 Z ; F M6 27 H20 V17 L36 32 L20 47 V37 H6 Z");
    public static readonly Sprite Mission = Icon("S6 M14 8 V58 ; F M18 10 C30 4 36 18 54 11 V36 C36 43 30 29 18 35 Z");
    public static readonly Sprite Journal = Icon("F M8 12 C18 8 26 9 30.5 14 V54 C26 49 18 48 8 52 Z M56 12 C46 8 38 9 33.5 14 V54 C38 49 46 48 56 52 Z");
    public static readonly Sprite Squad = Icon("F M22 18 a10 10 0 1 0 20 0 a10 10 0 1 0 -20 0 Z ; F M14 56 C14 38 20 32 32 32 C44 32 50 38 50 56 Z");
    /// <summary>
    /// The circles of radius 10 and 6.5 share the centres (19, 46) and (46, 46), which leaves a
    /// ring 3.5 wide around the wheels.
    /// </summary>
    public static readonly Sprite Vehicle = Icon(
        "F M6 34 L12 32 L19 18 H41 L50 32 L58 35 V46 H6 Z ; X M21 22 H29 V32 H17 Z M33 22 H39 L45 32 H33 Z" +
        " ; X M9 46 a10 10 0 1 0 20 0 a10 10 0 1 0 -20 0 Z ; X M36 46 a10 10 0 1 0 20 0 a10 10 0 1 0 -20 0 Z" +
        " ; F M12.5 46 a6.5 6.5 0 1 0 13 0 a6.5 6.5 0 1 0 -13 0 Z ; F M39.5 46 a6.5 6.5 0 1 0 13 0 a6.5 6.5 0 1 0 -13 0 Z");
}
