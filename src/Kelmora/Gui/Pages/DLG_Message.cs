namespace Kelmora.Gui;

/// <summary>Tells the player something. Await what <see cref="Begin(string, string)"/> returns to go on when he has closed it.</summary>
public partial class DLG_Message : DialogBox
{
    /// <summary>Shows "Title" and "Message".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Called once the box has closed, whichever way, and is then forgotten.</summary>
    [NotAuthored] public Action<bool>? OnResult;

    public void Begin(string title, string message, Action<bool>? callback)
    {
        if (IsActive)
            Hide();
        // Whoever heard of that may have shown something at once. It is replaced too.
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
