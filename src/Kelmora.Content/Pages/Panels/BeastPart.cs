/*
 * Builds the page of the dinner bell from a late tab: picture, name and cue at the left, level and
 * sale prices at the right, and between them the button that rings and one that explains what
 * comes.
 */
using Kelmora.Content.Look;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The panel of the dinner bell: the beast that comes when it rings, and the button that rings it.</summary>
internal static class BeastPart
{
    public static readonly Page<UICommandPanel> Panel = new("UIBuildingBeacon", Build);

    private static UICommandPanel Build(SceneObject hub)
    {
        const float column = CommandPage.ButtonWidth;
        var panel = CommandPage.AddLateTab(hub, new UIBuildingBeacon(), Panel.Name, out var box);
        panel.Icon = box.AddPicture(Style.Margin);
        // This has to come before AddPrices, which appends its three texts to these two. Set
        // afterwards, it would drop the prices from the panel's texts.
        panel.DynamicText = new(
            box.AddName("{{Name}}", Style.Large).At(Corner.TL, 168, 20, 420, 52),
            box.AddNote("{{Cue}}").At(Corner.TL, 168, 78, 620, 100));
        BuildingPart.AddPrices(panel, box);
        panel.LureButton = box.AddButton("Ring it", Style.Accent).At(Corner.BR, 2 * Style.Margin + column, Style.Margin, 260, Style.TouchHeight);
        panel.LureButton.Clicked += panel.BeginLureBoss;
        // A refused press opens the same information as the button beside it.
        panel.LureButton.Refused += panel.ShowInformation;
        box.AddIconButton("What comes", Icons.Info, Style.Plain)
            .At(Corner.BR, 3 * Style.Margin + column + 260, Style.Margin, Style.TouchHeight, Style.TouchHeight).Clicked += panel.ShowInformation;
        return panel;
    }
}
