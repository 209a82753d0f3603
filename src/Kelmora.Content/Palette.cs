/*
 * Holds shared colours as fixed values, written as red, green and blue in two hexadecimal digits
 * each, so Grass is 111, 138, 74. Builders read them directly, so a change here alters everything
 * that uses the colour.
 */
namespace Kelmora.Content;

/// <summary>The colours of the world, chosen to go well together.</summary>
public static class Palette
{
    public static readonly Color Grass = Color.Hex(0x6F8A4A);
    public static readonly Color Scrub = Color.Hex(0x54703F);
    public static readonly Color Forest = Color.Hex(0x3B5236);
    public static readonly Color Straw = Color.Hex(0x9C9858);
    public static readonly Color Heather = Color.Hex(0x86706C);
    public static readonly Color Litter = Color.Hex(0x655A3C);
    public static readonly Color Dirt = Color.Hex(0x8A6F4E);
    public static readonly Color Sand = Color.Hex(0xC9B183);
    public static readonly Color Rock = Color.Hex(0x7C7D7A);
    public static readonly Color Road = Color.Hex(0x55534F);
    public static readonly Color Sea = Color.Hex(0x2E5F73);
    public static readonly Color Shallows = Color.Hex(0x5E9A9C);

    public static readonly Color BaseMetal = Color.Hex(0x4C565E);
    public static readonly Color Panel = Color.Hex(0x8C979C);

    /// <summary>
    /// A bunker's hull has this colour until it is built. The finished one has that of the squad,
    /// so the two must stay easy to tell apart.
    /// </summary>
    public static readonly Color Rust = Color.Hex(0x7A4B34);

    /// <summary>The colour of light in a base that is held.</summary>
    public static readonly Color Held = Color.Hex(0xFFC46B);
    public static readonly Color Danger = Color.Hex(0xE5533D);
    public static readonly Color Squad = Color.Hex(0x3BA7D9);
}
