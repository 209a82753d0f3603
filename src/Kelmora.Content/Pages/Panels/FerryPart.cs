using Kelmora.Content.Look;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The ferry office has three pages, and this panel the ways there.</summary>
internal static class FerryPart
{
    public static readonly Page<UICommandPanel> Panel = new("UIMultiplayer", Build);

    private static UICommandPanel Build(SceneObject hub)
    {
        var panel =
            hub.GetBelow<GUICmdPanel>(includeOff: true)!.AddTab(new UIMultiplayer { StoreUI = FerryPage.Page.Reference }, Panel.Name, CommandPage.Single,
                out var box);
        // Below the X of the frame.
        panel.Transform.SiblingIndex = 0;
        box.AddPicture(Style.Margin).Sprite = Icons.Squad;
        panel.DynamicText = new(box.AddName("{{Name}}", Style.Large).At(Corner.TL, 168, 20, 700, 52), box.AddNote("{{Cue}}").At(Corner.TL, 168, 78, 800, 32));
        AddWay("<icon=Sell>  Store", 0, Style.Accent, panel.OpenStore);
        AddWay("<icon=Mission>  Quests", 1, Style.Plain, panel.OpenQuests);
        AddWay("<icon=Squad>  Heroes", 2, Style.Plain, panel.OpenHeroes);
        return panel;

        void AddWay(string label, int index, Color face, Action open) =>
            box.AddButton(label, face).At(Corner.BL, 168 + index * (324 + Style.GroupGap), Style.Margin, 324, Style.TouchHeight).Clicked += open;
    }
}
