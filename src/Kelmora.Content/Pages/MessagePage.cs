using Kelmora.Content.Look;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>Tells something that the player has to know before he goes on.</summary>
internal static class MessagePage
{
    public static readonly Page<DLG_Message> Page = new("DLG_Message", Build);

    private static DLG_Message Build(SceneObject parent)
    {
        var dialog = parent.AddDialog<DLG_Message>(Page.Name, 860, 460);
        dialog.DynamicText = new(dialog.SceneObject.AddDialogTitle("{{Title}}"), dialog.SceneObject.AddDialogMessage("{{Message}}"));
        dialog.SceneObject.AddButton("Close", Style.Accent).At(Corner.BR, 24, 24, 400, 96).Clicked += dialog.Hide;
        return dialog;
    }
}
