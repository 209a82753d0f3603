/*
 * Builds the tab that swaps shells for gems, with a UITraderPanel behind it. Build sets the
 * panel's texts and currency, and AddAmount makes the plates for what is owned, given and
 * received. The panel holds only the last two, and its own methods answer the trade button.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>The panel of the swap shop, which gives fifty gems for sixty shells, as long as there are any.</summary>
internal static class TraderPart
{
    public static readonly Page<UICommandPanel> Panel = new("UITraderPanel", Build);

    private static UICommandPanel Build(SceneObject hub)
    {
        var panel = CommandPage.AddLateTab(hub, new UITraderPanel(), Panel.Name, out var box);
        box.AddPicture(Style.Margin).Sprite = Icons.Shell;
        box.AddName("Swap shop", Style.Large).At(Corner.TL, 168, 20, 700, 52);
        panel.Note = box.AddNote("").At(Corner.TL, 168, 78, 800, 32);
        panel.FindsId = Money.Shells;
        panel.Wants = "Has gems. Wants shells. All of them. They lie along the beach.";
        panel.HasAll = "Has all the shells there were, and is happy.";
        // The panel gets no reference to this amount, so it has to follow the currency by itself.
        AddAmount(box, "You have", Money.Shells).At(Corner.TR, 120, 20, 300, 64);
        panel.DisplaySource = AddAmount(box, "You give", Money.Shells);
        panel.DisplaySource.At(Corner.BL, 168, Style.Margin, 300, Style.TouchHeight);
        box.AddIcon(Icons.Right, Style.Quiet).At(Corner.BL, 492, 48, 40, 40);
        panel.DisplayDestination = AddAmount(box, "You get", Money.Gems);
        panel.DisplayDestination.At(Corner.BL, 556, Style.Margin, 300, Style.TouchHeight);
        panel.TradeButton = box.AddButton("Trade", Style.Accent).At(Corner.BR, Style.Margin, Style.Margin, CommandPage.ButtonWidth, Style.TouchHeight);
        panel.TradeButton.Clicked += panel.Convert;
        // A refused press has its own handler and doesn't pass through Convert.
        panel.TradeButton.Refused += panel.Refuse;
        return panel;
    }

    /// <summary>
    /// Returns the plate unplaced, so the caller must position it. At a width of 300 the label runs
    /// from 20 to 130 and the amount from 130 to 232, which leaves 12 before the icon of 36 at the
    /// right.
    /// </summary>
    private static UIResourceDisplay AddAmount(SceneObject box, string label, string money)
    {
        var card = box.AddWell(label).SceneObject;
        card.AddText(label, Style.Small, Style.Quiet).Fill(left: 20, right: 170);
        return card.Add(new UIResourceDisplay
        {
            Currency = Assets.Find<Currency>(money), Colours = States.Price,
            Icon = card.AddIcon(null).At(Corner.R, 20, 0, 36, 36), DynamicText = new(card.AddName("{{Amount}}", side: Corner.R).Fill(left: 130, right: 68)),
        });
    }
}
