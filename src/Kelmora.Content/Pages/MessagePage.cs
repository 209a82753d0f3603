using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>Tells something that the player has to know before he goes on.</summary>
internal static class MessagePage
{
    public static readonly Page<DLG_Message> Page = new("DLG_Message", Build);

    /// <summary>What somebody wrote down.</summary>
    public static readonly Page<DLG_Message> Journal = new("DLG_LoreCache", static parent =>
    {
        var journal = Build(parent, "DLG_LoreCache");
        // Above it stands who reads, and below it the row with the kit.
        journal.SceneObject.At(Corner.C, 0, -80, 860, 472, Corner.B);
        journal.Sound_Show = Style.FindSound("paper");
        return journal;
    });

    /// <summary>A line below what is looked at.</summary>
    public static readonly Page<DLG_Message> Picture = new("DLG_Picture", static parent =>
    {
        var line = parent.AddDialog<DLG_Message>("DLG_Picture", 1120, 168);
        var box = line.SceneObject.At(Corner.B, 0, Style.Margin, 1120, 168);
        // A press beside it is not for the land.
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
