using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// Asks the player yes or no: <c>if (await box.Begin("Sell", "Do you really want to?", "Sell"))</c>. Every question is
/// answered once. If the box closes without a yes, the answer is no.
/// </summary>
public partial class DLG_Confirm : DialogBox
{
    /// <summary>The texts with the placeholders "Title", "Message" and "Accept".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The background of the accept button.</summary>
    public Graphic? AcceptFace;

    public Color UsualFace = Color.White;

    /// <summary>The colour of the accept button when a yes takes something away from the player.</summary>
    public Color LossFace = Color.White;

    /// <summary>Called with the answer to the open question, and then cleared.</summary>
    [NotAuthored] public Action<bool>? OnResult;

    /// <summary>True when the player answered the last question with no, and false when he only closed it.</summary>
    public bool IsRejected { get; private set; }

    public virtual void Begin(string title, string message, Action<bool>? callback, string accept)
    {
        if (IsActive)
            Hide();
        // The code that received the no to the last question may have asked another one at once, which then stays open.
        if (IsActive)
        {
            callback.Each(static listener => listener(false));
            return;
        }
        OnResult = callback;
        IsRejected = false;
        AcceptFace?.Color = UsualFace;
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Message", message);
        DynamicText.SetDynamic("Accept", accept);
        DynamicText.Push();
        Show();
        if (!IsActive)
            Answer(false);
    }

    /// <summary>Asks a question. Await the result to get the answer.</summary>
    /// <param name="isLoss">Whether a yes takes something away. The accept button then has another colour, as a
    /// warning.</param>
    public ConfirmAwaiter Begin(string title, string message, string accept, bool isLoss = false)
    {
        var question = new Question();
        Begin(title, message, question.Take, accept);
        // If the question was answered at once because another one is open, that one's button must keep its colour.
        if (isLoss && !question.IsAnswered)
            AcceptFace?.Color = LossFace;
        return new(question);
    }

    /// <summary>Closes the box, which answers the question with no.</summary>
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
