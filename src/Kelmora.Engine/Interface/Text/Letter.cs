namespace Kelmora.Engine.Interface;

/// <summary>A character of a text after its markup was read, with its place in the line.</summary>
internal struct Letter
{
    /// <summary>The character that takes the place of an icon in the text without markup.</summary>
    public const char IconChar = '\uFFFC';

    public char Char;
    public Letterform Form;
    public Sprite? Icon;
    public float Size;
    public float Width;
    public Color32 Color;

    /// <summary>The distance from the start of the line.</summary>
    public float X;

    public readonly bool IsBlank => char.IsWhiteSpace(Char) || char.IsControl(Char);
}
