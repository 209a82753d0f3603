using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public sealed class ConfirmTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly DialogBoxManager _manager;
    private readonly DLG_Confirm _box;
    private readonly DLG_Message _other;

    public ConfirmTests()
    {
        _manager = new() { BackAction = GUIManager.BackActions.Entry, AutoDisable = false };
        var root = RectObjects.NewRect("Dialogs");
        root.Add(_manager);
        _box = AddBox<DLG_Confirm>(root);
        _other = AddBox<DLG_Message>(root);
        _world.Scene.Add(root);
        _world.Step(2);
    }

    public void Dispose() => _world.Dispose();

    public static TheoryData<string, Action<ConfirmTests>, bool> Endings => new()
    {
        { "yes", test => test._box.Accept(), true },
        { "no", test => test._box.Reject(), false },
        { "taken back", test => test._box.Hide(), false },
        { "back key", test => test._manager.SendBack(), false },
        { "press beside it", test => { test._world.Run(0.31); test._manager.TapDim(); }, false },
        { "another question", test => test._box.Begin("next", "", "Yes"), false },
        { "another box", test => test._other.Begin("", ""), false },
        { "end of the game", _ => Scenes.Clear(), false },
    };

    [Theory]
    [MemberData(nameof(Endings))]
    public void A_question_is_answered_once_whichever_way_its_box_closes(string way, Action<ConfirmTests> end, bool expected)
    {
        var answers = new List<bool>();
        Wait();
        Assert.Empty(answers);
        end(this);
        _world.Run(1);
        Assert.Equal($"{way}: {expected}", $"{way}: {string.Join(", ", answers)}");

        async void Wait() => answers.Add(await _box.Begin("Sell", "Really?", "Yes"));
    }

    [Fact]
    public void Both_questions_are_answered_when_two_are_asked_at_once()
    {
        (_box.AcceptFace, _box.LossFace) = (_box.SceneObject.AddRect("Yes").Add<Image>(), Color.Black);
        var insisting = Insist();
        var other = _box.Begin("other", "", "Yes", isLoss: true);
        Assert.Equal(_box.UsualFace, _box.AcceptFace.Color);
        Assert.True(other.IsCompleted);
        Assert.False(other.GetResult());
        _box.Accept();
        Assert.True(insisting.IsCompletedSuccessfully);
        Assert.False(_box.IsActive);

        async Task Insist()
        {
            while (!await _box.Begin("insisting", "", "Yes"))
            {
            }
        }
    }

    [Fact]
    public void The_tap_that_opened_a_box_does_not_close_it()
    {
        _box.Begin("", "", null, "");
        _world.Run(0.2);
        _manager.TapDim();
        Assert.True(_box.IsActive);
    }

    [Fact]
    public void A_message_can_be_read_before_a_press_beside_it_closes_it()
    {
        _other.Begin("", "");
        _world.Run(1.4);
        _manager.TapDim();
        Assert.True(_other.IsActive);
        _world.Run(0.2);
        _manager.TapDim();
        Assert.False(_other.IsActive);
    }

    private static T AddBox<T>(SceneObject root) where T : DialogBox, new()
    {
        var thing = root.AddRect(typeof(T).Name);
        thing.Active = false;
        return thing.Add<T>();
    }
}
