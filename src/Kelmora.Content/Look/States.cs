using Kelmora.Gui;

namespace Kelmora.Content.Look;

/// <summary>How the parts of a card look while its thing can be bought, is too dear, is owned, locked or complete.</summary>
public static class States
{
    /// <summary>The face of a button with a price, and what stands on it.</summary>
    public static readonly UIVisualStateSet CostFace = Set("Cost face", Style.Accent, Style.Plain, Style.Deep, Style.Deep, Style.Deep);
    public static readonly UIVisualStateSet CostText = Set("Cost text", Style.Ink, Style.RedText, Style.Ink, Style.Faint, Style.Quiet);

    public static readonly UIVisualStateSet Icon = Set("Icon", Style.Ink, Style.Quiet, Style.Ink, Style.Faint, Style.Ink);
    public static readonly UIVisualStateSet Card = Set("Card", Style.Card, Style.Card, Style.Card, Style.Card.WithAlpha(0.55f), Style.Card);

    /// <summary>The edge and the sign of a button on the bar of a base.</summary>
    public static readonly UIVisualStateSet BarEdge =
        Set("Bar edge", Style.AccentEdge, Style.Hairline, Style.Hairline, Style.Hairline, Style.Hairline);
    public static readonly UIVisualStateSet BarSign = Set("Bar sign", Style.Ink, Style.RedText, Style.Ink, Style.Faint, Style.Ink);

    /// <summary>For buttons that only know whether they can be paid and used.</summary>
    public static readonly ColourSet Payable = new() { Name = "Payable", Normal = Style.Accent, Unaffordable = Style.RedFace, Disabled = Style.Plain };

    private static UIVisualStateSet Set(string name, Color available, Color unaffordable, Color purchased, Color locked, Color maxed) => new()
    {
        Name = name, Available = new(available), Unaffordable = new(unaffordable), Purchased = new(purchased), Locked = new(locked), Maxed = new(maxed),
    };
}
