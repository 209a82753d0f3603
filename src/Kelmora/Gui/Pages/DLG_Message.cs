namespace Kelmora.Gui;

/// <summary>
/// Shows a message. Await what <see cref="Begin(string, string)"/> returns to continue when the player has closed it.
/// </summary>
public partial class DLG_Message : DialogBox
{
    /// <summary>The texts with the placeholders "Title" and "Message".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Called when the box has closed for any reason, and then cleared.</summary>
    [NotAuthored] public Action<bool>? OnResult;

    public void Begin(string title, string message, Action<bool>? callback)
    {
        if (IsActive)
            Hide();
        // The code that awaited the last message may have shown another one at once, which is replaced as well.
        var replaced = OnResult;
        OnResult = callback;
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Message", message);
        DynamicText.Push();
        Show();
        replaced.Each(static listener => listener(false));
        if (!IsActive)
            NotifyClosed();
    }

    public Awaiter Begin(string title, string message)
    {
        Begin(title, message, null);
        return GetAwaiter();
    }

    protected override void NotifyClosed()
    {
        var callback = OnResult;
        OnResult = null;
        callback.Each(static listener => listener(false));
    }
}
