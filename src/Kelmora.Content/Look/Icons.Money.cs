/*
 * Holds the icons of what is earned, spent and counted, as strings of SVG path data that Icon
 * makes into sprites.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

// The icons of what is earned, spent and counted.
partial class Icons
{
    public static readonly Sprite Coin = Icon("F M8 32 a24 24 0 1 0 48 0 a24 24 0 1 0 -48 0 Z ; Y5 M17 32 a15 15 0 1 0 30 0 a15 15 0 1 0 -30 0 Z");
    public static readonly Sprite Gem = Icon("F M18 12 H46 L58 28 L32 56 L6 28 Z ; Y3.5 M6 28 H58 M22 28 L32 54 L42 28 L32 13 Z");
    public static readonly Sprite Watt = Icon("F M36 5 L13 36 H29 L25 59 L51 25 H35 Z");
    public static readonly Sprite Shell =
        Icon("F M32 55 L25 49 L10 27 A23 21 0 0 1 54 27 L39 49 Z ; Y3.5 M32 50 V14 M28 46 L18 19 M36 46 L46 19 ; F M22 50 h20 v7 h-20 Z");
    /// <summary>
    /// The neck ends at 19, just where the ball begins: 38 - 19.
    /// </summary>
    public static readonly Sprite Grenade =
        Icon("F M11 38 a19 19 0 1 0 38 0 a19 19 0 1 0 -38 0 Z ; F M23 9 h14 v10 h-14 Z ; S4.5 M37 12 H46 L53 30 ; Y4 M18 33 H42 M18 43 H42");
    /// <summary>
    /// The star mixes steps with fixed points. From (32, 17) the steps lead to (36.5, 27), (47.5,
    /// 28), (39.2, 35.2) and (41.8, 46); L32 40 then starts the left half, which mirrors the right.
    /// A changed step needs its counterpart changed as well.
    /// </summary>
    public static readonly Sprite Token =
        Icon("F M8 32 a24 24 0 1 0 48 0 a24 24 0 1 0 -48 0 Z ; X M32 17 l4.5 10 11 1 -8.3 7.2 2.6 10.8 L32 40 l-9.8 6 2.6 -10.8 L16.5 28 l11 -1 Z");
    public static readonly Sprite Advert =
        Icon("F M11 12 h42 a5 5 0 0 1 5 5 v26 a5 5 0 0 1 -5 5 h-42 a5 5 0 0 1 -5 -5 v-26 a5 5 0 0 1 5 -5 Z ; X M27 21 L42 30 L27 39 Z ; S5 M20 56 H44");
}
