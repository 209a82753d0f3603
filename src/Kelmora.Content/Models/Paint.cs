/*
 * Holds fixed material colours that the model builders pass to ModelMaker, which stores them in
 * the vertices, so a change here shows up in each mesh built with that colour.
 */
namespace Kelmora.Content.Models;

/// <summary>The colours of materials. Colours with a meaning are in <see cref="Palette"/>.</summary>
internal static class Paint
{
    public static readonly Color Cream = Color.Hex(0xD9CFB8);
    public static readonly Color White = Color.Hex(0xF1ECE0);
    public static readonly Color Tin = Color.Hex(0x8C979C);
    public static readonly Color Iron = Color.Hex(0x4C565E);
    /// <summary>
    /// The wheels of the car wreck use this colour.
    /// </summary>
    public static readonly Color Rubber = Color.Hex(0x2B2C2E);

    /// <summary>
    /// The apples and the swing's seat share this red. The digits run red, green, blue: 0xC4 is the
    /// strong red part.
    /// </summary>
    public static readonly Color Red = Color.Hex(0xC4533C);
    public static readonly Color Teal = Color.Hex(0x3F8F8A);
    public static readonly Color Yellow = Color.Hex(0xD9A63A);
    public static readonly Color Verdigris = Color.Hex(0x5E9A8C);
    public static readonly Color Navy = Color.Hex(0x2F3F56);

    public static readonly Color Brass = Color.Hex(0xC9953A);
    public static readonly Color Copper = Color.Hex(0xB5683F);

    /// <summary>The colour of money, which no other thing may have.</summary>
    public static readonly Color Gold = Color.Hex(0xDDA93A);

    public static readonly Color Wood = Color.Hex(0x9A7A50);
    public static readonly Color DarkWood = Color.Hex(0x66503A);
    /// <summary>
    /// Ruins has a private colour of the same name, which wins inside that class; there, this one
    /// needs the prefix Paint.
    /// </summary>
    public static readonly Color Planks = Color.Hex(0xA38C68);
    public static readonly Color Canvas = Color.Hex(0xC8B58C);

    public static readonly Color Lens = Color.Hex(0xFFF0C4);
    public static readonly Color Ice = Color.Hex(0xC9F1FF);
    public static readonly Color Gem = Color.Hex(0x52C4E6);
}
