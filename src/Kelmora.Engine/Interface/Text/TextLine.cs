namespace Kelmora.Engine.Interface;

/// <summary>A line of a text, as a range of its letters.</summary>
/// <param name="End">The index after the last letter, including spaces at the end of the line.</param>
/// <param name="Width">The width without those spaces.</param>
internal readonly record struct TextLine(int Start, int End, float Width, float Ascent, float Height);
