namespace Kelmora.Engine.Interface;

/// <summary>How a character looks: its glyph and the face that has it.</summary>
internal readonly record struct Letterform(FontFace Face, ushort Glyph, float Advance);
