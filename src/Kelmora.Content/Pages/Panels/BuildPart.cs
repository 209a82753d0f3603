/*
 * Builds the panels from which buildings are chosen: one tab of the command panel for slots, and
 * two pages for free ground. They share AddCards, which makes a scrolling grid and one hidden card
 * as the pattern for its items. The pages for free ground also get AddDetails, a second inner tab
 * where the chosen building is placed, turned or cancelled. There the panel and its card filter
 * hold the same details object, while the tab for slots sets none.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>
/// The panel with a card for each kind of building. A press on it builds in a slot; on free ground, the building is
/// placed first.
/// </summary>
internal static class BuildPart
{
    /// <summary>The panels for free ground: one for houses, and one for turrets.</summary>
    public static readonly Page<UIBuildPanel> Structures = new("Build structures", hub => BuildForGround(hub, "Build structures"));
    /// <summary>
    /// The name is written twice: references look the page up by the first, and the tab is created
    /// under the second. Change both together.
    /// </summary>
    public static readonly Page<UIBuildPanel> Turrets = new("Build turrets", hub => BuildForGround(hub, "Build turrets"));

    private static readonly Vector2 CardSize = new(264, 300);

    public static void Build(GUICmdPanel host)
    {
        var panel =
            host.BuildPanelUI = host.AddTab(new UIBuildPanel { Sound_InvalidSelection = Style.FindSound("refuse") }, "Build", CommandPage.List, out var box);
        panel.DynamicText = new(box.AddPanelTitle("{{Name}}"));
        panel.FilterPanel = AddCards(box.AddInnerTabs());
    }

    private static UIBuildPanel BuildForGround(SceneObject hub, string name)
    {
        var panel = CommandPage.AddLateTab(
            hub, new UIBuildPanel { Sound_InvalidSelection = Style.FindSound("refuse") }, name, out var box, CommandPage.List);
        panel.DynamicText = new(box.AddPanelTitle("{{Name}}"));
        var tabs = box.AddInnerTabs();
        panel.FilterPanel = AddCards(tabs);
        // The filter needs the details as well as the panel, because the cards belong to the
        // filter.
        panel.DetailsPanel = panel.FilterPanel.DetailsUI = AddDetails(tabs);
        return panel;
    }

    /// <summary>
    /// The tab starts hidden, like the details that lie in the same place. The top of the list
    /// leaves room for the panel's title, which is outside the inner tabs.
    /// </summary>
    private static UIBuildPanelFilter AddCards(SceneObject tabs)
    {
        var tab = tabs.AddRect("Cards").Fill();
        tab.Active = false;
        var list = tab.AddList<ScrollRectQ, GridLayout>("List", Style.GroupGap).Fill(Style.GroupGap, Style.GroupGap, Style.GroupGap, PanelParts.TitleHeight);
        list.Content!.SceneObject.Get<GridLayout>()!.CellSize = CardSize;
        return (UIBuildPanelFilter)tab.Add(new UIBuildPanelFilter { ItemPrefab = AddCard(list.Content.SceneObject) });
    }

    /// <summary>
    /// Makes the pattern for the cards, which stays inactive because it is no card to choose
    /// itself. From the top, the name ends at 94 + 38 = 132 and the description at 134 + 62 = 196;
    /// the price begins at 300 - 12 - 76 = 212. Texts are 264 - 2 * 18 = 228 wide.
    /// </summary>
    private static UIBuildPanelItem AddCard(SceneObject list)
    {
        var card = list.AddCard("Card Prefab").At(Corner.TL, 0, 0, CardSize.X, CardSize.Y).SceneObject;
        card.Active = false;
        var face = card.AddPanel("Price", Style.Accent).AlongBottom(76, 12, 12, 12);
        // The button sits on the card and only tints this face, so the face leaves the pointer to
        // the card and the whole card can be pressed.
        face.IsHitTarget = false;
        var watts = card.AddRect("Watts").At(Corner.TR, 18, 18, 96, 30);
        var draws =
            new UIResourceDisplay
            {
                Currency = Assets.Find<Currency>(Money.Watts), Colours = States.Quiet,
                Icon = watts.AddIcon(null).At(Corner.R, 0, 0, 24, 24)
            };
        // The 30 kept free at the right hold the icon of 24 and a space of 6.
        draws.DynamicText = new(watts.AddName("{{Amount}}", Style.Small, Style.Quiet, Corner.R).Fill(right: 30));
        watts.Add(draws);
        var says = card.AddNote("{{Description}}").At(Corner.TL, 18, 134, 228, 62);
        says.SmallestSize = 18;
        var item = new UIBuildPanelItem
        {
            Icon = card.AddIcon(null).At(Corner.TL, 18, 18, 68, 68), Icon_Colors = States.BuildIcon,
            IconFrame = face, IconFrame_Colors = States.BuildFace,
            CostDisplay = face.SceneObject.AddPrice(), SupplyCostDisplay = draws,
            // The card already shows everything that a tool tip could.
            EnableToolTip = false,
            DynamicText = new(card.AddName("{{Name}}").At(Corner.TL, 18, 94, 228, 38), says),
        };
        item.Button = card.Add<Button>();
        item.Button.Target = face;
        item.Button.Clicked += item.Select;
        card.Add(item);
        return item;
    }

    /// <summary>Adds the details of the chosen building, whose preview stands on the land.</summary>
    private static UIBuildPanelDetails AddDetails(SceneObject tabs)
    {
        var tab = tabs.AddRect("Details").Fill();
        tab.Active = false;
        var details = new UIBuildPanelDetails { Icon = tab.AddPicture(76) };
        details.PlaceButton = tab.AddButton("Place", Style.Accent, out var place).At(Corner.BR, Style.Margin, Style.Margin, CommandPage.ButtonWidth, 96);
        details.PlaceButton.Clicked += details.ConfirmPlacement;
        // A refused press runs the same method as an accepted one, so ConfirmPlacement has to deal
        // with a place where the building can't stand.
        details.PlaceButton.Refused += details.ConfirmPlacement;
        place.Value = "{{Place}}";
        // The text on the button says why it is disabled, so it must not fade with the button.
        details.PlaceButton.Labels.Clear();
        details.DynamicText = new(
            place,
            tab.AddName("{{ItemName}}", Style.Large).At(Corner.TL, 168, 76, 640, 52), tab.AddNote("{{ItemDesc}}").At(Corner.TL, 168, 136, 640, 62),
            tab.AddName("{{ItemCost}}   {{ItemSupply}}").At(Corner.TL, 168, 208, 640, 40));
        // The label of the key is read once, when the page is built, and is then a fixed part of
        // the text.
        tab.AddNote($"A click on the planks puts it there. {InputState.GetLabel(Key.R)} turns it.").At(Corner.TL, 168, 256, 640, 40);
        tab.AddButton("Cancel").At(Corner.BR, Style.Margin, 128, 156, Style.TouchHeight).Clicked += details.CancelPlacement;
        // The offset of 168 is the width of "Cancel", 156, and a space of 12.
        tab.AddButton("Turn").At(Corner.BR, Style.Margin + 168, 128, 156, Style.TouchHeight).ForMany().Clicked += details.Turn;
        tab.Add(details);
        return details;
    }
}
