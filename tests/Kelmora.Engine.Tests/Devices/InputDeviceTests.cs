/*
 * Checks how raw input events become the state that a frame sees. Calls such as Press, MoveMouse
 * and TouchDown only report events, and BeginFrame takes them in order and sets what can be read
 * until the next BeginFrame. Where two events in one frame would hide each other, the later one
 * waits for a following frame, so many tests call BeginFrame several times without new input.
 */
using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Tests.Devices;

public class InputDeviceTests
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so no events carry over.
    /// </summary>
    private readonly InputDevice _device = new();

    [Fact]
    public void A_press_and_release_within_one_frame_are_reported_in_two()
    {
        // Four events need three frames: R goes down, then R goes up while the button goes down,
        // then the button goes up.
        _device.Press(Key.R);
        _device.Release(Key.R);
        _device.Press(MouseButton.Right);
        _device.Release(MouseButton.Right);

        _device.BeginFrame();
        Assert.True(_device.WentDown(Key.R) && _device.IsHeld(Key.R) && !_device.WentUp(Key.R));
        _device.BeginFrame();
        Assert.True(!_device.WentDown(Key.R) && !_device.IsHeld(Key.R) && _device.WentUp(Key.R));
        Assert.True(_device.WentDown(MouseButton.Right) && _device.IsHeld(MouseButton.Right));
        _device.BeginFrame();
        Assert.True(!_device.WentUp(Key.R) && _device.WentUp(MouseButton.Right) && !_device.AnyHeld);
    }

    [Fact]
    public void A_press_is_reported_where_it_happened()
    {
        _device.MoveMouse(new Vector2(10, 10));
        _device.Press(MouseButton.Left);
        // This move comes after the press, so it must wait a frame. Otherwise the click would be
        // seen at 300 instead of 10.
        _device.MoveMouse(new Vector2(300, 10));

        _device.BeginFrame();
        Assert.True(_device.WentDown(MouseButton.Left));
        Assert.Equal(new Vector2(10, 10), _device.MousePosition);
        _device.BeginFrame();
        Assert.Equal(new Vector2(300, 10), _device.MousePosition);
    }

    [Fact]
    public void A_touch_takes_away_the_mouse_unless_a_button_of_it_is_used_in_the_same_frame()
    {
        var place = new Vector2(10, 10);
        _device.MoveMouse(place);
        _device.Press(MouseButton.Left);
        // The mouse is used in this frame, so its place stays although a touch begins. The same is
        // then checked for a release, and for a touch that comes before the press.
        _device.TouchDown(1, default);
        _device.BeginFrame();
        Assert.Equal((true, place), (_device.WentDown(MouseButton.Left), _device.MousePosition));
        _device.Release(MouseButton.Left);
        _device.TouchDown(2, default);
        _device.BeginFrame();
        Assert.Equal((true, place), (_device.WentUp(MouseButton.Left), _device.MousePosition));

        _device.TouchDown(3, default);
        _device.MoveMouse(place);
        _device.Press(MouseButton.Left);
        _device.BeginFrame();
        Assert.Equal((true, place), (_device.WentDown(MouseButton.Left), _device.MousePosition));
        _device.Release(MouseButton.Left);
        // This frame uses up the release, so the next one holds a touch and no use of a button.
        _device.BeginFrame();
        _device.TouchDown(4, default);
        _device.BeginFrame();
        Assert.Equal(InputDevice.MouseAway, _device.MousePosition);
    }

    [Fact]
    public void A_drag_is_reported_in_full_before_its_release()
    {
        _device.Press(MouseButton.Middle);
        _device.BeginFrame();
        _device.MoveMouse(new Vector2(300, 10));
        // The release waits, so one frame shows the button still held at the end of the drag.
        _device.Release(MouseButton.Middle);

        _device.BeginFrame();
        Assert.True(_device.IsHeld(MouseButton.Middle));
        Assert.Equal(new Vector2(300, 10), _device.MousePosition);
        _device.BeginFrame();
        Assert.True(_device.WentUp(MouseButton.Middle));
    }

    [Fact]
    public void Losing_the_focus_releases_all_keys_and_buttons_but_loses_no_press()
    {
        _device.Press(MouseButton.Left);
        _device.TouchDown(77, new Vector2(5, 5));
        _device.BeginFrame();
        _device.Press(Key.W);
        // The loss of focus comes after W in the same frame and is held back until W has been seen
        // down. The frame after that releases W and the button, and cancels the finger.
        _device.Focus(false);

        _device.BeginFrame();
        Assert.True(_device.WentDown(Key.W) && _device.HasFocus);
        _device.BeginFrame();
        Assert.False(_device.HasFocus || _device.AnyHeld);
        Assert.True(_device.WentUp(Key.W) && _device.WentUp(MouseButton.Left));
        Assert.Equal(TouchPhase.Cancelled, _device.Touches[0].Phase);
        _device.BeginFrame();
        Assert.Equal(0, _device.Touches.Length);
    }

    [Fact]
    public void A_finger_that_left_keeps_its_number_for_a_frame()
    {
        _device.TouchDown(900, new Vector2(1, 1));
        // The finger leaves in the frame in which it came, so its end waits. The second finger was
        // reported after that end and waits with it.
        _device.TouchUp(900, new Vector2(4, 1));
        _device.TouchDown(901, new Vector2(2, 2));

        _device.BeginFrame();
        Assert.Equal(new Touch(0, TouchPhase.Began, new Vector2(1, 1), default), Assert.Single(_device.Touches.ToArray()));
        _device.BeginFrame();
        // The movement is (4, 1) - (1, 1) = (3, 0). The ended touch is still listed, so the second
        // finger gets number 1.
        Assert.Equal(new Touch(0, TouchPhase.Ended, new Vector2(4, 1), new Vector2(3, 0)), _device.Touches[0]);
        Assert.Equal((1, TouchPhase.Began), (_device.Touches[1].FingerId, _device.Touches[1].Phase));

        _device.TouchDown(902, default);
        _device.BeginFrame();
        // Number 0 is gone from the list but not yet free, so the new finger gets 2. A frame later
        // 0 is given out again, and its touch stands last because the list follows arrival, not
        // number.
        Assert.Equal([1, 2], Array.ConvertAll(_device.Touches.ToArray(), touch => touch.FingerId));
        _device.TouchDown(903, default);
        _device.BeginFrame();
        Assert.Equal([1, 2, 0], Array.ConvertAll(_device.Touches.ToArray(), touch => touch.FingerId));
    }

    [Fact]
    public void Moving_the_mouse_and_turning_the_wheel_are_input_too()
    {
        _device.BeginFrame();
        Assert.False(_device.AnyInput);

        _device.MoveMouse(new Vector2(3, 4));
        _device.BeginFrame();
        Assert.True(_device.AnyInput);

        // Scrolling within a frame adds up, 0.25 + 0.5 = 0.75, and starts from zero in the next.
        _device.Scroll(new Vector2(0, 0.25f));
        _device.Scroll(new Vector2(0, 0.5f));
        _device.BeginFrame();
        Assert.True(_device.AnyInput);
        Assert.Equal(0.75f, _device.Wheel.Y);
        _device.BeginFrame();
        Assert.Equal((false, Vector2.Zero), (_device.AnyInput, _device.Wheel));
    }

    [Fact]
    public void Text_and_editing_keys_keep_their_order()
    {
        _device.Type("b");
        _device.Press(Key.Backspace);
        // A repeat is a further entry with the flag set, so holding the key can delete several
        // characters.
        _device.Repeat(Key.Backspace);
        _device.Type("é");

        _device.BeginFrame();
        Assert.Equal(
            [new("b", Key.None, false), new(null, Key.Backspace, false), new(null, Key.Backspace, true), new("é", Key.None, false)],
            _device.Typed.ToArray());
    }

    [Theory]
    [InlineData(new[] { Key.D }, 1, 0)]
    [InlineData(new[] { Key.Left, Key.Up }, -1, 1)]
    [InlineData(new[] { Key.A, Key.Right, Key.S, Key.Down }, 0, -1)]
    public void Axes_follow_the_arrows_and_their_twins(Key[] held, float horizontal, float vertical)
    {
        // The device is static and shared with other code, so it is put back even if the check
        // fails.
        var before = InputState.Device;
        InputState.Device = _device;
        try
        {
            Array.ForEach(held, _device.Press);
            _device.BeginFrame();
            Assert.Equal((horizontal, vertical), (InputState.Axis("Horizontal"), InputState.Axis("Vertical")));
        }
        finally
        {
            InputState.Device = before;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    [InlineData(float.NaN)]
    public void A_screen_without_a_density_counts_as_an_ordinary_one(float reported)
    {
        // NaN is a case of its own, because comparing it with zero is false either way.
        _device.DotsPerInch = reported;
        Assert.Equal(InputDevice.FallbackDotsPerInch, _device.DotsPerInch);
    }
}
