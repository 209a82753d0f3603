/*
 * Builds a dialog with a title, a message and two buttons, which call Reject and Accept on the
 * dialog; the title, message and accept label are templates filled through DynamicText.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>Asks yes or no.</summary>
internal static class ConfirmPage
{
    public static readonly Page<DLG_Confirm> Page = new("DLG_Confirm", Build);

    private static DLG_Confirm Build(SceneObject parent)
    {
        var dialog = parent.AddDialog<DLG_Confirm>(Page.Name, 860, 472);
        var title = dialog.SceneObject.AddDialogTitle("{{Title}}");
        var message = dialog.SceneObject.AddDialogMessage("{{Message}}");
        dialog.SceneObject.AddButton("Cancel").At(Corner.BL, 24, 24, 400, 96).Clicked += dialog.Reject;
        var yes = dialog.SceneObject.AddButton("{{Accept}}", Style.Accent, out var accept).At(Corner.BR, 24, 24, 400, 96);
        yes.Clicked += dialog.Accept;
        // The dialog gets the button's graphic and two colours for it, so that accepting a loss
        // can look different. The button is built in the usual one.
        dialog.AcceptFace = yes.SceneObject.Get<Graphic>();
        dialog.UsualFace = Style.Accent;
        dialog.LossFace = Style.RedFace;
        dialog.DynamicText = new(title, message, accept);
        return dialog;
    }
}
