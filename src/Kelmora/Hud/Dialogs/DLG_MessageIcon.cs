using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Tells something, with a picture.</summary>
public class DLG_MessageIcon : DialogBox
{
    /// <summary>Shows "Title" and "Description".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    /// <summary>The picture of what has none.</summary>
    protected Sprite? defaultSprite;

    private Action? onDismiss;

    /// <summary>Forgets who waited for the end of what it showed before.</summary>
    public virtual void InitialiseAndShow(string title, string message, Sprite? icon)
    {
        onDismiss = null;
        Show();
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Description", message);
        if (Icon is not null)
        {
            Icon.Sprite = icon;
            Icon.Enabled = icon is not null;
        }
        DynamicText.Push();
    }

    /// <summary>Called once, when the box is hidden. Add it after <see cref="InitialiseAndShow"/>.</summary>
    public void SetDismissCallback(Action callback) => onDismiss += callback;

    public override void Hide()
    {
        var callbacks = onDismiss;
        onDismiss = null;
        callbacks?.Invoke();
        base.Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        defaultSprite = Icon?.Sprite;
    }
}
