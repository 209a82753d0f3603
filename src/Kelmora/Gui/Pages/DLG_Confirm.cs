using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Asks the player yes or no: <c>if (await box.Begin("Sell", "Do you really want to?", "Sell"))</c>. Every question is
/// answered once; without a yes it is a no, whichever way the box closes.
/// </summary>
public partial class DLG_Confirm : DialogBox
{
    /// <summary>Shows "Title", "Message" and "Accept".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The plate of the yes.</summary>
    public Graphic? AcceptFace;

    public Color UsualFace = Color.White;

    /// <summary>Of a yes that takes something away.</summary>
    public Color LossFace = Color.White;

    /// <summary>Gets the answer to the open question, and is then forgotten.</summary>
    [NotAuthored] public Action<bool>? OnResult;

    /// <summary>The player has said no to the last question; otherwise he has only closed it.</summary>
    public bool IsRejected { get; private set; }

    public virtual void Begin(string title, string message, Action<bool>? callback, string accept)
    {
        if (IsActive)
            Hide();
        // Whoever heard the no to the last question may have asked another at once: that one stays.
        if (IsActive)
        {
            callback.Each(static listener => listener(false));
            return;
        }
        (OnResult, IsRejected) = (callback, false);
        AcceptFace?.Color = UsualFace;
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Message", message);
        DynamicText.SetDynamic("Accept", accept);
        DynamicText.Push();
        Show();
        if (!IsActive)
            Answer(false);
    }

    /// <summary>Asks; await what it returns.</summary>
    /// <param name="isLoss">A yes takes something away: whoever presses in a hurry sees that it is no other question.</param>
    public ConfirmAwaiter Begin(string title, string message, string accept, bool isLoss = false)
    {
        var question = new Question();
        Begin(title, message, question.Take, accept);
        // A question that was turned away must not colour the button of the one that is open.
        if (isLoss && !question.IsAnswered)
            AcceptFace?.Color = LossFace;
        return new(question);
    }

    /// <summary>Takes the question back, which is a no.</summary>
    public override void Hide() => Close(false);

    public void Accept() => Close(true);

    public void Reject()
    {
        IsRejected = true;
        Hide();
    }

    protected override void NotifyClosed() => Answer(false);

    private void Close(bool isAccepted)
    {
        var callback = OnResult;
        OnResult = null;
        base.Hide();
        callback.Each(listener => listener(isAccepted));
    }

    private void Answer(bool isAccepted)
    {
        var callback = OnResult;
        OnResult = null;
        callback.Each(listener => listener(isAccepted));
    }
}
