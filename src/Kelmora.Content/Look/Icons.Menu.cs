/*
 * Holds the icons of the main menu as strings of SVG path data, made into sprites by Icon when the
 * class is initialised.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of the main menu.
partial class Icons
{
    public static readonly Sprite Settings = Icon(
        "F M27 4 H37 L39 13 L46 16 L54 11 L60 20 L54 27 V35 L60 43 L54 52 L46 48 L39 51 L37 60 H27 L25 51 L18 48 L10 52" +
        " L4 43 L10 36 V28 L4 20 L10 11 L18 16 L25 13 Z ; X M23 32 a9 9 0 1 0 18 0 a9 9 0 1 0 -18 0 Z");
    public static readonly Sprite Save = Icon(
        "F M8 8 H46 L56 18 V56 H8 Z ; X M18 8 H40 V22 H18 Z" +
        " ; X M18 33 h28 a2 2 0 0 1 2 2 v19 a2 2 0 0 1 -2 2 h-28 a2 2 0 0 1 -2 -2 v-19 a2 2 0 0 1 2 -2 Z ; F M32 10 H37 V19 H32 Z" +
        " ; S4 M22 41 H42 M22 49 H42");
    /// <summary>
    /// The ends of the first arc are about 26.08 apart, just over its diameter of 26. SVG then
    /// enlarges the radius until it reaches, and the last arc does the same.
    /// </summary>
    public static readonly Sprite Cloud = Icon("F M18 52 A13 13 0 0 1 16 26 A17 17 0 0 1 48 23 A14.5 14.5 0 0 1 46 52 Z");
    public static readonly Sprite Challenge = Icon(
        "F M16 8 H48 V22 C48 34 42 40 32 40 C22 40 16 34 16 22 Z ; S5 M16 14 H7 C7 24 11 29 18 29 M48 14 H57 C57 24 53 29 46 29" +
        " ; F M28 40 H36 V50 H46 V58 H18 V50 H28 Z");
    /// <summary>
    /// The stems at 23 and 53 stand 3 inside the right edges of the notes. The beam rises by 6, as
    /// the second note does.
    /// </summary>
    public static readonly Sprite Music =
        Icon("F M8 48 a9 9 0 1 0 18 0 a9 9 0 1 0 -18 0 Z ; F M38 42 a9 9 0 1 0 18 0 a9 9 0 1 0 -18 0 Z ; S6 M23 48 V14 L53 8 V42");
    /// <summary>
    /// Both waves curve about nearly the same point, close to (32, 32).
    /// </summary>
    public static readonly Sprite Speaker = Icon("F M6 24 H18 L34 10 V54 L18 40 H6 Z ; S5.5 M43 22 A14 14 0 0 1 43 42 M50 12 A27 27 0 0 1 50 52");
}
