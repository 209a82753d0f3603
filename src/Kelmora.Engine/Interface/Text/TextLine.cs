namespace Kelmora.Engine.Interface;

/// <summary>Some letters side by side.</summary>
/// <param name="End">Behind the last letter, blanks at the end included.</param>
/// <param name="Width">Without those blanks.</param>
internal readonly record struct TextLine(int Start, int End, float Width, float Ascent, float Height);
