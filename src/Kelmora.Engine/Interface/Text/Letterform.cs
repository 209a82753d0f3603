namespace Kelmora.Engine.Interface;

/// <summary>The glyph of a character, and the font that contains it.</summary>
internal readonly record struct Letterform(FontFace Face, ushort Glyph, float Advance);
