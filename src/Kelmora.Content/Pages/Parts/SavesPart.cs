/*
 * Builds the menu page that lists local and cloud saves and offers to save, copy to the cloud or
 * start over. BuildRow makes one hidden template row for each kind of save, and UIMenuGameSaves
 * holds both. The local function AddWay places the three buttons below the list and ties each to a
 * method of that page.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The saves in the main menu: a row each, and below them what can be done with the running game.</summary>
internal static class SavesPart
{
    private const float Padding = MenuPages.Padding;

    public static UIMenuGameSaves Build(SceneObject menu)
    {
        var saves = menu.AddMenuPage<UIMenuGameSaves>("UIMenuGameSaves", "Saves", out var panel);
        saves.ConfirmDialogue = ConfirmPage.Page.Reference;
        saves.LoadingSpinner = panel.AddIcon(Icons.Spinner, Style.Quiet).At(Corner.TR, Padding, 34, 44, 44, Corner.C);
        // The 164 left free below the list hold the note, from 12 to 44, and the buttons, from 52
        // upwards.
        var list = panel.AddList().Fill(Padding, 164, Padding, 100).Content!.SceneObject;
        saves.LocalItemTemplate = BuildRow(list, "Local", Icons.Save);
        saves.CloudItemTemplate = BuildRow(list, "Cloud", Icons.Cloud);

        AddWay("<icon=Save> Save here", 0, Style.Accent, () => saves.SaveToCustomSlot().Forget());
        // The button starts in the plain face, which is also the inactive colour that the page
        // gets for its background.
        var cloud = AddWay("<icon=Cloud> To the cloud", 1, Style.Plain, () => saves.SaveToCloudSot().Forget());
        saves.CloudSaveBG = cloud.Get<Image>();
        saves.CloudSaveActive = Style.Accent;
        saves.CloudSaveInactive = Style.Plain;
        AddWay("<icon=Bin> Start over", 2, Style.RedFace, saves.ResetGame);
        panel.AddNote("The cloud is a second place on this machine.").At(Corner.BL, Padding, 12, 928, 32);
        return saves;

        // Buttons 304 wide at steps of 312 leave 8 between them, so three take 3 * 304 + 2 * 8 =
        // 928, the width of the note.
        Button AddWay(string label, int index, Color face, Action act)
        {
            var button = panel.AddButton(label, face).At(Corner.BL, Padding + index * 312, 52, 304, Style.TouchHeight);
            button.Clicked += act;
            return button;
        }
    }

    private static UIMenuGameSaveItem BuildRow(SceneObject list, string name, Sprite icon)
    {
        var row = list.AddWell(name).Sized(-1, 112).SceneObject;
        row.Active = false;
        row.AddIcon(icon, Style.Quiet).At(Corner.L, Style.Margin, 0, 48, 48);
        var item = row.Add(new UIMenuGameSaveItem
        {
            DynamicText = new(
                row.AddName("{{Name}}").At(Corner.TL, 100, 14, 360, 44),
                row.AddText("{{Summary}}", Style.Small, Style.Quiet).At(Corner.TL, 100, 60, 360, 36),
                row.AddText("<icon=Clock> {{PlayTime}}", color: Style.Ink, anchor: new(1, 0.5f)).At(Corner.TR, 200, 14, 260, 44),
                row.AddText("{{Time}}", Style.Small, Style.Quiet, new(1, 0.5f)).At(Corner.TR, 200, 60, 260, 36)),
        });
        // The whole row loads the save, and so does its button, through the same method.
        row.Add<Button>().Clicked += item.Load;
        row.AddButton("Load").At(Corner.R, 12, 0, 164, Style.TouchHeight).Clicked += item.Load;
        return item;
    }
}
