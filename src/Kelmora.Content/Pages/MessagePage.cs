using Kelmora.Content.Look;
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
        journal.Sound_Show = Style.FindSound("paper");
        return journal;
    });

    private static DLG_Message Build(SceneObject parent) => Build(parent, Page.Name);

    private static DLG_Message Build(SceneObject parent, string name)
    {
        var dialog = parent.AddDialog<DLG_Message>(name, 860, 460);
        dialog.DynamicText = new(dialog.SceneObject.AddDialogTitle("{{Title}}"), dialog.SceneObject.AddDialogMessage("{{Message}}"));
        dialog.SceneObject.AddButton("Close", Style.Accent).At(Corner.BR, 24, 24, 400, 96).Clicked += dialog.Hide;
        return dialog;
    }
}
