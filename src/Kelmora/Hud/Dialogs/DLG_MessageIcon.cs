using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Rendering;

namespace Kelmora.Hud;

/// <summary>A box with a title, a text and a picture.</summary>
public class DLG_MessageIcon : DialogBox
{
    /// <summary>The texts "Title" and "Description".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    /// <summary>The picture for messages without one.</summary>
    protected Sprite? defaultSprite;

    private Action? _onDismiss;
    private Func<bool>? _isStillTrue;

    /// <summary>Shows a message, and drops the callbacks for the message before.</summary>
    public virtual void InitialiseAndShow(string title, string message, Sprite? icon)
    {
        _onDismiss = null;
        _isStillTrue = null;
        // When the box is still open, the time of the new message starts now.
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

    /// <summary>
    /// Adds a callback for when the box has closed. Call this after <see cref="InitialiseAndShow"/>, which drops all callbacks.
    /// </summary>
    public void SetDismissCallback(Action callback) => _onDismiss += callback;

    /// <summary>Shows the box as soon as nothing is in the way.</summary>
    /// <param name="isTrue">Returns false when the message no longer applies: then the box isn't shown, or it closes.</param>
    /// <param name="isAnswer">True for what the player has just done: then the box doesn't wait for characters who speak.</param>
    public IEnumerator<Wait> ShowWhenFree(string title, string message, Sprite? icon, Func<bool>? isTrue = null, bool isAnswer = false)
    {
        // One frame more than the fade to or from a film: a line of dialogue that waited for the same film opens first.
        var wasFading = CinematicManagerKv.IsFading;
        while (this.IsAlive() && (wasFading || !GetIsFree(isAnswer)))
        {
            wasFading = CinematicManagerKv.IsFading;
            yield return Wait.Frame;
        }
        if (!this.IsAlive() || isTrue?.Invoke() == false)
            yield break;
        InitialiseAndShow(title, message, icon ?? defaultSprite);
        _isStillTrue = isTrue;
    }

    /// <summary>A character who speaks isn't in the way of an answer, because his words lie below the box.</summary>
    private bool GetIsFree(bool isAnswer) => !IsActive && Manager is not { Active: not null } && UIPlay.Instance is not { IsCovered: true }
        && (Busy is not { IsReady: false } || isAnswer && BusyChannel.Default.CurrentBusyId <= Foundation.Busy.Id_Conversation);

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
