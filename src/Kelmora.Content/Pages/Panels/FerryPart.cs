/*
 * Builds the tab of the ferry office, a UIMultiplayer whose texts and buttons are laid out once.
 * Build gets the tab and its box from CommandPage, and the local function AddWay then ties each of
 * three buttons to an open method of that panel.
 */
using Kelmora.Content.Look;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The panel of the ferry office, with a button for each of its three pages.</summary>
internal static class FerryPart
{
    public static readonly Page<UICommandPanel> Panel = new("UIMultiplayer", Build);

    private static UICommandPanel Build(SceneObject hub)
    {
        var panel = CommandPage.AddLateTab(hub, new UIMultiplayer { StoreUI = FerryPage.Page.Reference }, Panel.Name, out var box);
        box.AddPicture(Style.Margin).Sprite = Icons.Squad;
        panel.DynamicText = new(box.AddName("{{Name}}", Style.Large).At(Corner.TL, 168, 20, 700, 52), box.AddNote("{{Cue}}").At(Corner.TL, 168, 78, 800, 32));
        AddWay("<icon=Sell>  Store", 0, Style.Accent, panel.OpenStore);
        AddWay("<icon=Mission>  Quests", 1, Style.Plain, panel.OpenQuests);
        AddWay("<icon=Squad>  Heroes", 2, Style.Plain, panel.OpenHeroes);
        return panel;

        void AddWay(string label, int index, Color face, Action open)
        {
            const float width = CommandPage.ButtonWidth;
            // The first button starts at 168, level with the texts, and each later one moves on by
            // a width and a gap: index 2 stands at 168 + 2 * (width + gap).
            box.AddButton(label, face).At(Corner.BL, 168 + index * (width + Style.GroupGap), Style.Margin, width, Style.TouchHeight).Clicked += open;
        }
    }
}
