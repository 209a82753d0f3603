using Kelmora.Gui;

namespace Kelmora.Content.Look;

/// <summary>
/// The colours of a card's parts when its item can be bought, is too expensive, is owned, locked or complete.
/// </summary>
public static class States
{
    /// <summary>The background of a button with a price, and of the text on it.</summary>
    public static readonly UIVisualStateSet CostFace = Set("Cost face", Style.Accent, Style.Plain, Style.Deep, Style.Deep, Style.Deep);
    /// <summary>
    /// The background of a button for an advert. It doesn't stand out, so that the player doesn't press it by habit.
    /// </summary>
    public static readonly UIVisualStateSet AdvertFace = Set("Advert face", Style.Plain, Style.Deep, Style.Deep, Style.Deep, Style.Deep);

    public static readonly UIVisualStateSet CostText = Set("Cost text", Style.Ink, Style.RedText, Style.Ink, Style.Faint, Style.Quiet);

    public static readonly UIVisualStateSet Icon = Set("Icon", Style.Ink, Style.Quiet, Style.Ink, Style.Faint, Style.Ink);
    public static readonly UIVisualStateSet Card = Set("Card", Style.Card, Style.Card, Style.Card, Style.Card.WithAlpha(0.55f), Style.Card);

    /// <summary>
    /// Background, edge, icon and name of a button on the bar of a base. Something that isn't built yet has an icon of
    /// its own.
    /// </summary>
    public static readonly UIVisualStateSet BarFace = Set("Bar face", Style.Panel, Style.Panel, Style.Panel, Style.Panel, Style.Panel);
    public static readonly UIVisualStateSet BarEdge =
        Set("Bar edge", Style.AccentEdge, Style.Hairline, Style.Hairline, Style.Hairline, Style.Hairline);
    public static readonly UIVisualStateSet BarText = Set("Bar text", Style.Ink, Style.RedText, Style.Ink, Style.Faint, Style.Ink);
    public static readonly UIVisualStateSet BarSign = new()
    {
        Name = "Bar sign",
        Available = new(Icons.Build, Style.Ink), Unaffordable = new(Icons.Build, Style.Quiet), Purchased = new(Style.Ink),
        Locked = new(Icons.Building, Style.Faint), Maxed = new(Style.Ink),
    };

    /// <summary>Background and text of the button for the item at hand, also when there is none.</summary>
    public static readonly UIVisualStateSet QuickFace = Set("Quick face", Style.Panel, Style.Panel, Style.Panel, Style.Panel, Style.Accent);
    public static readonly UIVisualStateSet QuickText = Set("Quick text", Style.Ink, Style.Ink, Color.Clear, Style.Faint, Color.Clear);

    /// <summary>A price on a button; a value that only informs; the icon and the button of a card of the build panel.</summary>
    public static readonly ColourSet Price = new() { Name = "Price", Normal = Style.Ink, Unaffordable = Style.RedText, Disabled = Style.Faint };
    public static readonly ColourSet Quiet = new() { Name = "Quiet", Normal = Style.Quiet, Unaffordable = Style.RedText, Disabled = Style.Faint };
    public static readonly ColourSet BuildIcon = new() { Name = "Build icon", Normal = Style.Ink, Unaffordable = Style.Quiet, Disabled = Style.Faint };
    public static readonly ColourSet BuildFace = new() { Name = "Build face", Normal = Style.Accent, Unaffordable = Style.Plain, Disabled = Style.Deep };

    private static UIVisualStateSet Set(string name, Color available, Color unaffordable, Color purchased, Color locked, Color maxed) => new()
    {
        Name = name, Available = new(available), Unaffordable = new(unaffordable), Purchased = new(purchased), Locked = new(locked), Maxed = new(maxed),
    };
}
