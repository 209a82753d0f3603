/*
 * Controls are driven through a TestPage, as a player would use them: the device is moved, pressed
 * or typed on, and a step lets the page take that in before state, tint or events are read. Events
 * are gathered in counters and lists, so that missing and surplus ones both show. Places are in
 * page units with y pointing up.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class ControlTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test and disposes it afterwards, so no test
    /// sees the page of another.
    /// </summary>
    private readonly TestPage _page = new();

    public void Dispose() => _page.Dispose();

    [Fact]
    public void A_control_can_be_used_only_while_its_groups_allow_it()
    {
        var clicks = 0;
        var face = _page.Add<Image>("button", 100, 100, 100, 100);
        var button = face.SceneObject.Add<Button>();
        button.Clicked += () => clicks++;
        // The group sits on the root, above the button, so switching it off must reach the control
        // from there.
        var group = _page.Root.Add<CanvasGroup>();

        _page.MoveTo(150, 150);
        Assert.Equal(button.Colors.Hovered, face.Tint);
        _page.Press();
        Assert.Equal(button.Colors.Pressed, face.Tint);
        _page.Release();
        Assert.Equal(1, clicks);

        // A control that is switched off and on, as in a list that is filled anew, is still under the pointer.
        button.SceneObject.Active = false;
        button.SceneObject.Active = true;
        // The pointer has not moved since, so the step alone must find the button under it again.
        _page.Step();
        Assert.Equal(ControlState.Hovered, button.State);

        group.Interactable = false;
        _page.Step();
        Assert.Equal(ControlState.Disabled, button.State);
        Assert.Equal(button.Colors.Disabled, face.Tint);
        _page.Click(150, 150);
        // A click from code is refused as well, not only one by the pointer, so the count stays at
        // 1.
        button.Click();
        Assert.Equal(1, clicks);
    }

    /// <summary>The wheel is often pressed by accident when it is turned.</summary>
    [Theory]
    [InlineData(MouseButton.Left, 1)]
    [InlineData(MouseButton.Right, 1)]
    [InlineData(MouseButton.Middle, 0)]
    public void The_left_and_the_right_button_click(MouseButton mouse, int expected)
    {
        var (clicks, heard) = (0, 0);
        _page.Add<Image>("button", 100, 100, 100, 100).SceneObject.Add<Button>().Clicked += () => clicks++;
        _page.Pointers.Clicked += _ => heard++;
        _page.MoveTo(150, 150);
        _page.Device.Press(mouse);
        _page.Step();
        _page.Device.Release(mouse);
        _page.Step();
        // The button and the pointers must agree: the middle button raises neither event.
        Assert.Equal((expected, expected), (clicks, heard));
    }

    [Fact]
    public void Copies_of_a_control_work_with_their_own_parts()
    {
        var template = RectObjects.NewRect("row");
        template.Add<Image>();
        var button = template.Add<Button>();
        var text = template.AddRect<Text>("text");
        text.Value = "0";
        button.Labels.Add(text);
        // The handler captures the text of the template. In a copy it must act on the text of that
        // copy, or the click below would change the template.
        button.Clicked += () => text.Value += "!";
        var copies = new List<Button>();
        for (var i = 0; i < 2; i++)
        {
            copies.Add(Template.Instantiate(button, _page.Root));
            copies[i].RectTransform.At(Vector2.Zero, new(100 + 200 * i, 100), new(100, 100));
        }
        _page.Wait(0.3);
        // The copies start at x = 100 and 300, so this hits the second one only.
        _page.Click(350, 150);
        copies[0].Interactable = false;
        Assert.Equal("0", text.Value);
        Assert.Equal("0", copies[0].SceneObject.GetBelow<Text>()!.Value);
        Assert.Equal("0!", copies[1].SceneObject.GetBelow<Text>()!.Value);
        // The list of labels has to point at the copied text too, so that disabling one copy tints
        // its own label and no other.
        Assert.Equal(copies[0].Colors.Disabled, copies[0].SceneObject.GetBelow<Text>()!.Tint);
        Assert.Equal(Color.White, copies[1].SceneObject.GetBelow<Text>()!.Tint);
    }

    [Fact]
    public void Toggles_and_sliders_can_be_set_without_an_event()
    {
        var told = new List<string>();
        var toggle = _page.Add<Image>("toggle", 100, 100, 100, 100).SceneObject.Add<Toggle>();
        toggle.Changed += value => told.Add($"{value}");
        var slider = _page.Add<Image>("slider", 300, 100, 200, 50).SceneObject.Add<Slider>();
        slider.Handle = _page.Add<Image>("handle", 0, 0, 10, 10, slider.SceneObject).RectTransform;
        slider.Max = 10;
        slider.IsWhole = true;
        slider.Changed += value => told.Add($"{value}");

        toggle.SetWithoutEvent(true);
        slider.SetWithoutEvent(7.4f);
        // A whole slider rounds what it is given, so 7.4 becomes 7.
        Assert.Equal(7, slider.Value);
        Assert.Empty(told);
        _page.Click(150, 150);
        _page.MoveTo(350, 120);
        _page.Press();
        _page.MoveTo(900, 120);
        // The pointer is past the end, where the value is held at 10. Moving on without a change
        // of value must not tell it again.
        _page.MoveTo(900, 130);
        _page.Release();
        // The toggle was silently on, so the click turns it off. Pressing a quarter of the way
        // along the slider gives 2, and the drag past its end gives 10.
        Assert.Equal(["False", "2", "10"], told);
        Assert.Equal(500, _page.Canvas.ScreenRect(slider.Handle).XMin);
    }

    [Fact]
    public void A_scroll_view_goes_on_after_a_flick_gives_way_at_its_end_and_springs_back()
    {
        var scroll = _page.Add<Image>("view", 100, 100, 300, 400).SceneObject.Add<ScrollView>();
        scroll.Content = _page.Add<Image>("content", 0, 0, 300, 2000, scroll.SceneObject).RectTransform;
        scroll.VerticalPosition = 1;
        // Position 1 is the top, where the upper edges of content and view meet.
        Assert.Equal(0, scroll.ContentBounds.YMax - scroll.ViewBounds.YMax, 0.01f);

        _page.MoveTo(200, 200);
        _page.Press();
        for (var y = 220; y <= 400; y += 20)
            _page.MoveTo(200, y);
        var released = scroll.VerticalPosition;
        // The distance up to the drag threshold does not count.
        Assert.Equal(1 - 190 / 1600f, released, 0.001f);
        _page.Release();
        for (var i = 0; i < 30; i++)
            _page.Step();
        Assert.True(scroll.VerticalPosition < released - 0.1f, "it coasts on");
        var caught = scroll.VerticalPosition;
        // Pressing catches the coasting content, and a release without a drag must not set it
        // going again.
        _page.Press();
        _page.Release();
        Assert.Equal(caught, scroll.VerticalPosition);
        scroll.Velocity = new(0, 500);
        scroll.StopMovement();
        _page.Step();
        Assert.Equal(caught, scroll.VerticalPosition);

        scroll.VerticalPosition = 0;
        _page.MoveTo(200, 200);
        _page.Press();
        _page.MoveTo(200, 500);
        var over = scroll.ContentBounds.YMin - scroll.ViewBounds.YMin;
        // From the bottom end the pointer drags 300 units farther, but the content follows only
        // part of the way.
        Assert.InRange(over, 50, 200);
        _page.Release();
        for (var i = 0; i < 60; i++)
        {
            _page.Step();
            // On its way back the content may not swing past the end by more than rounding.
            Assert.InRange(scroll.ContentBounds.YMin - scroll.ViewBounds.YMin, -0.01f, 400);
        }
        Assert.Equal(0, scroll.VerticalPosition, 0.0001f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(15)]
    public void A_flick_carries_content_equally_far_at_any_frame_rate(int rate)
    {
        var scroll = _page.Add<Image>("view", 100, 100, 300, 400).SceneObject.Add<ScrollView>();
        scroll.Content = _page.Add<Image>("content", 0, 0, 300, 9000, scroll.SceneObject).RectTransform;
        // Halfway there are 4300 units to either side, so the content stops by itself and not at
        // an end.
        scroll.VerticalPosition = 0.5f;
        var start = scroll.ContentBounds.YMin;
        _page.MoveTo(200, 150);
        _page.Press();
        // The drag lasts a fifth of a second at 1000 units a second. That is 12 frames or 3, but
        // 200 units in both cases.
        for (var frame = 1; frame <= rate / 5; frame++)
        {
            _page.Device.MoveMouse(new(200, 150 + frame * 1000f / rate));
            _page.Step(1d / rate);
        }
        // No step follows at once, so the release is taken in with the first frame of coasting.
        _page.Device.Release(MouseButton.Left);
        for (var frame = 0; frame < rate * 6; frame++)
            _page.Step(1d / rate);
        Assert.Equal(0, scroll.Velocity.Y);
        Assert.InRange(scroll.ContentBounds.YMin - start, 550, 700);
    }

    /// <summary>
    /// Each case gives the text before, the inputs separated by commas, and the text after. In the
    /// emoji case one Backspace must remove both halves of the surrogate pair. After Escape or
    /// Enter the z is ignored, as the editing has ended.
    /// </summary>
    [Theory]
    [InlineData("", "abc", "abc")]
    [InlineData("", "a,b,Left,c", "acb")]
    [InlineData("hello", "x", "x")]
    [InlineData("hello", "End,!", "hello!")]
    [InlineData("hello", "Home,Delete", "ello")]
    [InlineData("hello", "End,Backspace,Backspace", "hel")]
    [InlineData("two words", "End,Control+Left,Control+Backspace", "words")]
    [InlineData("hello", "Home,Shift+Right,Shift+Right,Control+X,End,Control+V", "llohe")]
    [InlineData("hello", "Home,Control+A,Control+C,End,Control+V", "hellohello")]
    [InlineData("a\U0001F600b", "End,Left,Backspace", "ab")]
    [InlineData("hello", "x,y,Escape,z", "hello")]
    [InlineData("hello", "x,Enter,z", "x")]
    public void The_usual_keys_edit_a_text(string before, string typed, string after)
    {
        var input = _page.Add<Image>("input", 100, 100, 400, 60).SceneObject.Add<TextInput>();
        input.Text = input.SceneObject.AddRect<Text>("text");
        input.Text.RectTransform.Fill();
        input.SetWithoutEvent(before);
        var ended = new List<string>();
        input.EditEnded += ended.Add;
        // Selecting the input starts the editing with the whole text marked, which is why typing x
        // over hello leaves only x.
        _page.Pointers.Selected = input.SceneObject;
        foreach (var part in typed.Split(','))
        {
            // Without a plus the index is -1, so the slice from plus + 1 is the whole part.
            var plus = part.IndexOf('+');
            var held = plus < 0 ? Key.None : Enum.Parse<Key>($"Left{part[..plus]}");
            if (held != Key.None)
                _page.Device.Press(held);
            // A named key needs more than one character, so a single one is typed even if a key
            // has that name. After a modifier a single letter does mean a key: in Control+X the
            // length test fails and the held key decides.
            if (Enum.TryParse<Key>(part[(plus + 1)..], out var key) && part.Length - plus > 2 || held != Key.None)
            {
                _page.Device.Press(key);
                _page.Step();
                _page.Device.Release(key);
            }
            else
            {
                _page.Device.Type(part);
            }
            _page.Step();
            if (held != Key.None)
                _page.Device.Release(held);
            _page.Step();
        }
        Assert.Equal(after, input.Value);
        Assert.Equal(input.Value, input.Text.Value);
        _page.Click(900, 900);
        Assert.False(input.IsEditing);
        // The end is told once. Where Escape or Enter ended the editing, the click outside adds
        // nothing.
        Assert.Equal([after], ended);
    }

    [Fact]
    public void A_text_input_that_was_hidden_while_selected_can_be_edited_again()
    {
        var input = _page.Add<Image>("input", 100, 100, 400, 60).SceneObject.Add<TextInput>();
        input.Text = input.SceneObject.AddRect<Text>("text");
        _page.Click(200, 120);
        Assert.True(input.IsEditing);
        input.SceneObject.Active = false;
        // Hiding ends the editing at once, without a step.
        Assert.False(input.IsEditing);
        input.SceneObject.Active = true;
        _page.Wait(0.3);
        _page.Click(200, 120);
        Assert.True(input.IsEditing);
    }

    [Fact]
    public void A_long_text_shows_the_place_where_the_player_writes()
    {
        var input = _page.Add<Image>("input", 100, 100, 200, 60).SceneObject.Add<TextInput>();
        input.Text = input.SceneObject.AddRect<Text>("text");
        input.Text.RectTransform.Fill();
        input.SetWithoutEvent("a text that is a good deal longer than its frame");
        // This is where the text starts before it is edited, and it must return there once the
        // input is no longer selected.
        var home = PlaceOf(0);
        _page.Pointers.Selected = input.SceneObject;
        // The jumps go both ways, so the text has to scroll back as well as forward.
        foreach (var index in new[] { input.Value.Length, 0, 20, 30, 10 })
        {
            input.Select(index, index);
            Assert.InRange(PlaceOf(index), 100, 300);
            // The start never moves right of its home and the end never left of 290, so the frame
            // of 100 to 300 shows no needless gap.
            Expect.Less(PlaceOf(0), home + 0.01f);
            Expect.More(PlaceOf(input.Value.Length), 290);
        }
        _page.Pointers.Selected = null;
        Assert.Equal(home, PlaceOf(0), 0.01f);

        float PlaceOf(int index) => _page.Canvas.LocalToScreen(input.Text.RectTransform, input.Text.CaretAt(index, out _)).X;
    }

    [Fact]
    public void A_key_keeps_its_modifier_and_escape_only_ends_the_editing()
    {
        var input = _page.Add<TextInput>("input", 100, 100, 400, 60);
        input.SceneObject.Add<Image>();
        input.Text = input.SceneObject.AddRect<Text>("text");
        input.Value = "shore";
        var page = _page.Root.Add<HearsEscape>();
        _page.Click(200, 120);
        input.Select(0, 5);

        // All of this happens within one frame.
        _page.Device.Press(Key.LeftControl);
        _page.Device.Press(Key.C);
        _page.Device.Release(Key.LeftControl);
        _page.Step();
        Assert.Equal("shore", _page.Device.ClipboardText);

        // The input keeps the first Escape for itself, so the page counts 0. The second finds no
        // editing going on and reaches the page.
        foreach (var heard in new[] { 0, 1 })
        {
            _page.Device.Press(Key.Escape);
            _page.Step();
            _page.Device.Release(Key.Escape);
            _page.Step();
            Assert.False(input.IsEditing);
            Assert.Equal(heard, page.Count);
        }
    }

    /// <summary>
    /// It stands for a page that acts on Escape, and counts the frames in which it sees the key go
    /// down.
    /// </summary>
    private sealed class HearsEscape : Component
    {
        public int Count;

        protected override void OnFrame() => Count += InputState.WentDown(Key.Escape) ? 1 : 0;
    }
}
