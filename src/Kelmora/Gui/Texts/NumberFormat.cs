namespace Kelmora.Gui;

/// <summary>How a number is shown to the player.</summary>
public enum NumberFormat
{
    /// <summary>Whole, rounded down.</summary>
    Integer = 0,

    /// <summary>Up to two decimals.</summary>
    Fraction = 1,

    /// <summary>Short, with a letter for its magnitude: 12.5, 1.23k.</summary>
    Clicker = 2,

    /// <summary>As <see cref="Clicker"/>, but without decimals below a thousand.</summary>
    ClickerFraction = 3,

    /// <summary>A share of 1 as whole per cent.</summary>
    Percent = 4,
}
