namespace Kelmora.Engine.Interface;

/// <summary>One character of a text after its markup was read, and where it came to lie.</summary>
internal struct Letter
{
    /// <summary>Stands for an icon in the text without markup.</summary>
    public const char IconChar = '\uFFFC';

    public char Char;
    public Letterform Form;
    public Sprite? Icon;
    public float Size;
    public float Width;
    public Color32 Color;

    /// <summary>Distance from the start of its line.</summary>
    public float X;

    public readonly bool IsBlank => char.IsWhiteSpace(Char) || char.IsControl(Char);
}
