namespace Kelmora.Gui;

public static partial class TextExt
{
    /// <summary>A power of a thousand by which numbers are divided, and the letter that stands for it.</summary>
    public readonly record struct Magnitudes(double Factor, string Postfix);

    private static readonly Magnitudes[] AllMagnitudes =
    [
        new(1, ""), new(1e3, "k"), new(1e6, "m"), new(1e9, "b"), new(1e12, "t"), new(1e15, "q"), new(1e18, "Q"),
    ];

    /// <summary>The largest magnitude that a value reaches; below a thousand, the one without a letter.</summary>
    public static Magnitudes GetMagnitude(double value) => AllMagnitudes[MagnitudeIndex(value)];

    private static int MagnitudeIndex(double value)
    {
        var index = AllMagnitudes.Length - 1;
        while (index > 0 && !(value >= AllMagnitudes[index].Factor))
            index--;
        return index;
    }
}
