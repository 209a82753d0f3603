using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public sealed class DialogueTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly UIDialogue _panel;
    private readonly UIDialogueTemplate _box;
    private readonly Text _text;

    public DialogueTests()
    {
        var root = RectObjects.NewRect("panel");
        _panel = root.Add<UIDialogue>();
        var box = root.AddRect("box");
        box.Active = false;
        _text = box.AddRect<Text>("text");
        _text.Value = "{{Text}}";
        _box = box.Add(new UIDialogueTemplate
        {
            DynamicText = new(_text), Anim_Text = new(UIDialogueTemplate.AnimationOptions.Types.Typewriter, WaitForComplete: true),
        });
        var option = box.AddRect<Text>("option");
        option.Value = "{{Text}}";
        _box.OptionTemplate = option.SceneObject.Add(new UIDialogueOption { DynamicText = new(option) });
        _panel.DefaultTemplate = _box;
        _world.Scene.Add(root);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_line_types_itself_and_the_first_press_completes_it_and_the_second_closes_it()
    {
        var line = Say("Light attracts. That is the trick, and the problem.")!;
        _world.Run(0.3);
        Assert.Equal(UIDialogue.Instance.States.Showing, line.State.Value);
        var alphas = _text.Mesh.Colors.ToArray().Select(color => color.A).ToArray();
        Assert.True(alphas[0] == 255 && alphas[^1] == 0);
        _box.Dismiss();
        _world.RunUntil(() => line.State.Value == UIDialogue.Instance.States.Shown, atMost: 0.5);
        _world.Run(0.5);
        Assert.DoesNotContain(_text.Mesh.Colors.ToArray(), color => color.A != 255);
        _box.Dismiss();
        Assert.False(line.IsActive);
        _world.Run(0.3);
        Assert.False(_box.SceneObject.Active || _panel.SceneObject.Active);
    }

    [Fact]
    public void An_answer_is_known_by_its_place()
    {
        var line = Say("Ready?", "Let them come.", "One more pea first.")!;
        _world.Run(0.5);
        var answers = new List<UIDialogueOption>();
        _box.SceneObject.GetBelow(answers);
        Assert.Equal(["Let them come.", "One more pea first."], answers.Select(answer => answer.Get<Text>()!.Value));
        _box.DismissIfNoOptions();
        Assert.Equal((true, -1), (line.IsActive, line.Selection));
        answers[1].Select();
        Assert.Equal((false, 1), (line.IsActive, line.Selection));
    }

    [Fact]
    public void A_context_on_top_holds_lines_back_and_a_skip_removes_them()
    {
        var first = Say("One")!;
        _world.Run(0.5);
        var above = new UIDialogue.DialogContext(1);
        _panel.AddContext(above);
        _world.Step(2);
        Assert.False(_box.SceneObject.Active);
        _panel.RemoveContext(above);
        _world.Step(2);
        Assert.Same(first, _box.Instance);

        _panel.SkipDialogue();
        Assert.Null(Say("In the same moment"));
        _world.Step(2);
        var later = Say("Later")!;
        Assert.False(first.IsActive);

        // A skip while there is no line does not remove a later one.
        later.EndDialogue(force: true);
        _world.Run(1);
        _panel.SkipDialogue();
        _world.Step(2);
        Assert.NotNull(Say("Much later"));
    }

    /// <summary>In a new panel no line has been shown before, so nothing has completed the text.</summary>
    [Fact]
    public void A_line_that_was_covered_while_it_typed_itself_is_all_there_afterwards()
    {
        Say("The beacon. In the middle, folded.");
        _world.Run(0.1);
        var above = new UIDialogue.DialogContext(1);
        _panel.AddContext(above);
        _world.Run(1);
        _panel.RemoveContext(above);
        _world.Run(4);
        Assert.DoesNotContain(_text.Mesh.Colors.ToArray(), static color => color.A != 255);
    }

    [Fact]
    public void A_first_line_that_waits_behind_a_panel_takes_none_of_the_panels_presses()
    {
        var group = _panel.SceneObject.AddRect("dim").Add<CanvasGroup>();
        _box.Group = _box.SceneObject.Add<CanvasGroup>();
        _box.DimPanel = group.SceneObject.Add(new UIDialogueDim { Group = group });
        var above = new UIDialogue.DialogContext(1);
        _panel.AddContext(above);
        _panel.BeginDialogue(new(null, "", "One", IsRemark: true));
        _world.Run(0.5);
        Assert.False(group.BlocksHits);
        _panel.RemoveContext(above);
        _world.Run(0.3);
        // A remark takes no press before it is fully shown.
        Assert.Equal((true, false), (group.BlocksHits, _box.Group.BlocksHits));
        _world.Run(0.5);
        // The land stays bright, because a click there is an order meanwhile.
        Assert.Equal((true, 0), (_box.Group.BlocksHits, group.Alpha));
    }

    [Fact]
    public void A_speakers_own_box_waits_with_his_line_and_is_removed_after_it()
    {
        _box.IsTemporary = true;
        var line = Say("One")!;
        _world.Run(0.5);
        var above = new UIDialogue.DialogContext(1);
        _panel.AddContext(above);
        _world.Run(0.5);
        _panel.RemoveContext(above);
        _world.Step(2);
        Assert.Same(line, _box.Instance);
        line.EndDialogue(force: true);
        _world.Run(0.5);
        Assert.False(_box.IsAlive());
    }

    [Fact]
    public void A_newer_line_takes_over_the_box()
    {
        Say("One");
        _world.Run(1);
        var second = Say("Two")!;
        _world.Run(0.5);
        Assert.Same(second, _box.Instance);
        Assert.Equal("Two", _text.Value);

        // A line that another teller interrupted comes back; one that its own teller replaced does not.
        var (story, shown) = (new object(), new List<string>());
        _panel.SkipDialogue();
        _world.Run(0.5);
        foreach (var (text, teller) in ((string, object?)[])[("Another", null), ("One", story), ("Two", story)])
        {
            _panel.BeginDialogue(new(_box, "", text, Teller: teller));
            _world.Run(1);
        }
        for (; _box.Instance is { } line; _world.Run(1))
        {
            shown.Add(line.Parameters.Text);
            line.EndDialogue(force: true);
        }
        Assert.Equal(["Two", "Another"], shown);
    }

    [Fact]
    public void The_box_stays_while_its_speaker_goes_on()
    {
        var place = ((RectTransform)_box.Transform).Pivot;
        var first = Say("One")!;
        _world.Run(1);
        first.EndDialogue(force: true);
        var second = Say("Two")!;
        for (var i = 0; i < 30; i++)
        {
            _world.Step();
            Assert.Equal((second, place), (_box.Instance, ((RectTransform)_box.Transform).Pivot));
        }
        second.EndDialogue(force: true);
        _world.Run(0.1);
        Assert.NotEqual(place, ((RectTransform)_box.Transform).Pivot);
    }

    [Fact]
    public void A_box_comes_back_to_its_former_place()
    {
        var box = (RectTransform)_box.Transform;
        _box.Layouts = _box.SceneObject.Add<UILayoutCapture>();
        _box.Layouts.Items = [new(box)];
        _box.Layouts.Add("Standard");
        var places = new Vector2[2];
        for (var i = 0; i < 2; i++)
        {
            var line = Say("One")!;
            _world.Run(1);
            places[i] = box.AnchoredPosition;
            line.EndDialogue(force: true);
            _world.Run(1);
        }
        Assert.Equal(places[0], places[1]);
    }

    [Fact]
    public void The_second_of_two_speakers_waits_until_the_first_was_heard()
    {
        var other = _box.Instantiate(_box.Transform.Parent, enable: false);
        var first = Say("One")!;
        var second = _panel.BeginDialogue(new(other, "", "Two"))!;
        _world.Run(1);
        Assert.Equal((first, null, false), (_box.Instance, other.Instance, other.SceneObject.Active));
        first.EndDialogue(force: true);
        _world.Run(0.5);
        Assert.Equal((null, second, false), (_box.Instance, other.Instance, _box.SceneObject.Active));
    }

    [Theory]
    [InlineData("ab c", 0.02f, 0.02f, 0.03f, 0.02f)]
    [InlineData("a...", 0.02f, 0.25f, 0.25f, 0.25f)]
    [InlineData(".a,!", 0.3f, 0.02f, 0.05f, 0.3f)]
    public void Punctuation_makes_pauses(string text, params float[] delays) =>
        Assert.Equal(delays, Enumerable.Range(0, text.Length).Select(i => UIDialogue.Delays.Default.GetDelayAt(text, i)));

    private UIDialogue.Instance? Say(string text, params string[] answers) => _panel.BeginDialogue(new(null, "", text, answers));
}
