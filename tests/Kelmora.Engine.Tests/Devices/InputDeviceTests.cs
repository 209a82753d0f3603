using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Tests.Devices;

public class InputDeviceTests
{
    private readonly InputDevice _device = new();

    [Fact]
    public void APressAndReleaseWithinOneFrameAreReportedInTwo()
    {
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
    public void APressIsReportedWhereItHappened()
    {
        _device.MoveMouse(new Vector2(10, 10));
        _device.Press(MouseButton.Left);
        _device.MoveMouse(new Vector2(300, 10));

        _device.BeginFrame();
        Assert.True(_device.WentDown(MouseButton.Left));
        Assert.Equal(new Vector2(10, 10), _device.MousePosition);
        _device.BeginFrame();
        Assert.Equal(new Vector2(300, 10), _device.MousePosition);
    }

    [Fact]
    public void ATouchTakesAwayTheMouseUnlessAButtonOfItIsUsedInTheSameFrame()
    {
        var place = new Vector2(10, 10);
        _device.MoveMouse(place);
        _device.Press(MouseButton.Left);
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
        _device.BeginFrame();
        _device.TouchDown(4, default);
        _device.BeginFrame();
        Assert.Equal(InputDevice.MouseAway, _device.MousePosition);
    }

    [Fact]
    public void ADragIsReportedInFullBeforeItsRelease()
    {
        _device.Press(MouseButton.Middle);
        _device.BeginFrame();
        _device.MoveMouse(new Vector2(300, 10));
        _device.Release(MouseButton.Middle);

        _device.BeginFrame();
        Assert.True(_device.IsHeld(MouseButton.Middle));
        Assert.Equal(new Vector2(300, 10), _device.MousePosition);
        _device.BeginFrame();
        Assert.True(_device.WentUp(MouseButton.Middle));
    }

    [Fact]
    public void LosingTheFocusReleasesAllKeysAndButtonsButLosesNoPress()
    {
        _device.Press(MouseButton.Left);
        _device.TouchDown(77, new Vector2(5, 5));
        _device.BeginFrame();
        _device.Press(Key.W);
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
    public void AFingerThatLeftKeepsItsNumberForAFrame()
    {
        _device.TouchDown(900, new Vector2(1, 1));
        _device.TouchUp(900, new Vector2(4, 1));
        _device.TouchDown(901, new Vector2(2, 2));

        _device.BeginFrame();
        Assert.Equal(new Touch(0, TouchPhase.Began, new Vector2(1, 1), default), Assert.Single(_device.Touches.ToArray()));
        _device.BeginFrame();
        Assert.Equal(new Touch(0, TouchPhase.Ended, new Vector2(4, 1), new Vector2(3, 0)), _device.Touches[0]);
        Assert.Equal((1, TouchPhase.Began), (_device.Touches[1].FingerId, _device.Touches[1].Phase));

        _device.TouchDown(902, default);
        _device.BeginFrame();
        Assert.Equal([1, 2], Array.ConvertAll(_device.Touches.ToArray(), touch => touch.FingerId));
        _device.TouchDown(903, default);
        _device.BeginFrame();
        Assert.Equal([1, 2, 0], Array.ConvertAll(_device.Touches.ToArray(), touch => touch.FingerId));
    }

    [Fact]
    public void MovingTheMouseAndTurningTheWheelAreInputToo()
    {
        _device.BeginFrame();
        Assert.False(_device.AnyInput);

        _device.MoveMouse(new Vector2(3, 4));
        _device.BeginFrame();
        Assert.True(_device.AnyInput);

        _device.Scroll(new Vector2(0, 0.25f));
        _device.Scroll(new Vector2(0, 0.5f));
        _device.BeginFrame();
        Assert.True(_device.AnyInput);
        Assert.Equal(0.75f, _device.Wheel.Y);
        _device.BeginFrame();
        Assert.Equal((false, Vector2.Zero), (_device.AnyInput, _device.Wheel));
    }

    [Fact]
    public void TextAndEditingKeysKeepTheirOrder()
    {
        _device.Type("b");
        _device.Press(Key.Backspace);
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
    public void AxesFollowTheArrowsAndTheirTwins(Key[] held, float horizontal, float vertical)
    {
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
    public void AScreenWithoutADensityCountsAsAnOrdinaryOne(float reported)
    {
        _device.DotsPerInch = reported;
        Assert.Equal(InputDevice.FallbackDotsPerInch, _device.DotsPerInch);
    }
}
