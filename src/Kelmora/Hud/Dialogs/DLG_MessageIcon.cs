using Kelmora.Engine.Interface;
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

    private Action? _onDismiss;
    private Func<bool>? _isStillTrue;

    /// <summary>Forgets who waited for the end of what it showed before.</summary>
    public virtual void InitialiseAndShow(string title, string message, Sprite? icon)
    {
        _onDismiss = null;
        _isStillTrue = null;
        // While the last one is still there, the next one has its own time.
        if (IsActive)
            Activate();
        else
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

    /// <summary>Called once, when the box has closed in whichever way. Add it after <see cref="InitialiseAndShow"/>.</summary>
    public void SetDismissCallback(Action callback) => _onDismiss += callback;

    /// <summary>Nothing is in the way: neither another notice, nor a dialog or a page that would hide it, nor somebody who speaks.</summary>
    public bool IsFree => !IsActive && Manager is not { Active: not null } && Busy is not { IsReady: false } && UIPlay.Instance is not { IsCovered: true };

    /// <summary>Shows it once nothing is in the way.</summary>
    /// <param name="isTrue">Asked by then, and while it is there: what is no longer so is not told.</param>
    public IEnumerator<Wait> ShowWhenFree(string title, string message, Sprite? icon, Func<bool>? isTrue = null)
    {
        while (this.IsAlive() && !IsFree)
            yield return Wait.Frame;
        if (!this.IsAlive() || isTrue?.Invoke() == false)
            yield break;
        InitialiseAndShow(title, message, icon ?? defaultSprite);
        _isStillTrue = isTrue;
    }

    protected override void OnAfterFrame()
    {
        if (IsActive && _isStillTrue?.Invoke() == false)
            Hide();
        base.OnAfterFrame();
    }

    protected override void NotifyClosed()
    {
        base.NotifyClosed();
        var callbacks = _onDismiss;
        _onDismiss = null;
        if (this.IsAlive())
            callbacks?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        defaultSprite = Icon?.Sprite;
    }
}
