using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Content.Look;

public static partial class Style
{
    private const float DialogPadding = 36;

    /// <summary>Makes less important things wait while a dialog is open.</summary>
    private static readonly BusyReference DialogImportance = new() { Name = "Dialog", Importance = Busy.Id_DialogBox };

    /// <summary>A box in the middle of the screen, that grows into its place. Its parent is the manager of the dialogs.</summary>
    public static T AddDialog<T>(this SceneObject parent, string name, float width, float height) where T : DialogBox, new()
    {
        var box = parent.AddPanel(name, Solid).At(Corner.C, 0, 0, width, height);
        box.SceneObject.Active = false;
        return box.SceneObject.Add(new T { Busy = DialogImportance, Sound_Show = FindSound("open"), Sound_Dismiss = FindSound("close") });
    }

    /// <summary>The title of a dialog. Hints on the page move out of its way.</summary>
    public static Text AddDialogTitle(this SceneObject box, string title)
    {
        var text = box.AddName(title, Large).AlongTop(60, DialogPadding, DialogPadding, 24);
        text.IsHitTarget = true;
        return text;
    }

    /// <summary>The message of a dialog, between the title and the buttons.</summary>
    public static Text AddDialogMessage(this SceneObject box, string message)
    {
        var text = box.AddText(message, Normal, Quiet, UpperLeft).Fill(DialogPadding, 96 + Margin * 2, DialogPadding, 100);
        text.SmallestSize = Small;
        box.Get<DialogBox>()!.Message = text;
        return text;
    }
}
