using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>Shows a message that the player has to know before he goes on.</summary>
internal static class MessagePage
{
    public static readonly Page<DLG_Message> Page = new("DLG_Message", Build);

    /// <summary>Shows the text of a journal.</summary>
    public static readonly Page<DLG_Message> Journal = new("DLG_LoreCache", static parent =>
    {
        var journal = Build(parent, "DLG_LoreCache");
        // The hero who reads stays visible above the box, and the row with the kit below it.
        journal.SceneObject.At(Corner.C, 0, -80, 860, 472, Corner.B);
        journal.Sound_Show = Style.FindSound("paper");
        return journal;
    });

    /// <summary>Shows a line of text below a view of the land.</summary>
    public static readonly Page<DLG_Message> Picture = new("DLG_Picture", static parent =>
    {
        var line = parent.AddDialog<DLG_Message>("DLG_Picture", 1120, 168);
        var box = line.SceneObject.At(Corner.B, 0, Style.Margin, 1120, 168);
        // This area stops presses beside the line from reaching the land.
        box.AddRect<Image>("Around").At(Corner.C, 0, 0, 8000, 8000).Color = Color.Clear;
        line.DynamicText =
            new(box.AddName("{{Title}}", Style.Small, Style.Lamp).AlongTop(32, 32, 320, 24), box.AddText("{{Message}}", Style.Normal).Fill(32, 20, 320, 60));
        box.AddButton("Close", Style.Accent).At(Corner.R, 24, 0, 264, 96).Clicked += line.Hide;
        line.Sound_Show = Style.FindSound("paper");
        return line;
    });

    private static DLG_Message Build(SceneObject parent) => Build(parent, Page.Name);

    private static DLG_Message Build(SceneObject parent, string name)
    {
        var dialog = parent.AddDialog<DLG_Message>(name, 860, 472);
        dialog.DynamicText = new(dialog.SceneObject.AddDialogTitle("{{Title}}"), dialog.SceneObject.AddDialogMessage("{{Message}}"));
        dialog.SceneObject.AddButton("Close", Style.Accent).At(Corner.BR, 24, 24, 400, 96).Clicked += dialog.Hide;
        return dialog;
    }
}
