using System.Threading.Tasks;
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>Asks the player yes or no.</summary>
[StandIn]
public sealed class DLG_Confirm : Component
{
    public Text Title = null!;
    public Text Message = null!;
    public Text AcceptLabel = null!;
    public Button AcceptButton = null!;
    public Button DeclineButton = null!;

    private TaskCompletionSource<bool>? _answer;

    /// <summary>True when the player accepts. A question that takes the place of another declines that one.</summary>
    public ValueTask<bool> Begin(string title, string text, string accept)
    {
        var replaced = _answer;
        var answer = _answer = new TaskCompletionSource<bool>();
        Title.Value = title;
        Message.Value = text;
        AcceptLabel.Value = accept;
        SceneObject.Active = true;
        // Last, because whoever waited for it may ask again at once.
        replaced?.SetResult(false);
        return new(answer.Task);
    }

    protected override void OnEnable()
    {
        AcceptButton.Clicked += Accept;
        DeclineButton.Clicked += Decline;
    }

    protected override void OnDisable()
    {
        AcceptButton.Clicked -= Accept;
        DeclineButton.Clicked -= Decline;
        Answer(false);
    }

    private void Accept() => Answer(true);
    private void Decline() => Answer(false);

    private void Answer(bool accepted)
    {
        if (_answer is not { } answer)
            return;
        _answer = null;
        SceneObject.Active = false;
        answer.SetResult(accepted);
    }
}
