using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

/// <summary>The mouse, keys and fingers of a player, until this is disposed.</summary>
internal sealed class Hands : InputDevice, IDisposable
{
    private readonly TestWorld _world;

    public Hands(TestWorld world)
    {
        _world = world;
        (InputState.Device, FrameLoop.ReadInput) = (this, BeginFrame);
    }

    /// <summary>The middle of the visible part of a control, in pixels.</summary>
    public static Vector2 PlaceOf(Component thing) => thing.GetAbove<Canvas>()!.ScreenRect((RectTransform)thing.Transform).Center;

    /// <summary>Clicks on a part of the interface.</summary>
    public void Click(Component thing, double pause = 0.5) => ClickAt(PlaceOf(thing), pause);

    /// <summary>Clicks on a place in the land.</summary>
    public void Click(Vector3 place) => ClickAt(CameraManager.FindMainCamera()!.WorldToScreen(place).AsVector2());

    /// <param name="hold">Frames for which the button is down.</param>
    public void ClickAt(Vector2 place, double pause = 0.5, MouseButton button = MouseButton.Left, int hold = 2)
    {
        MoveMouse(place);
        _world.Step(2);
        Press(button);
        _world.Step(hold);
        Release(button);
        _world.Run(pause);
    }

    public void Hold(Key key, double seconds = 0.2)
    {
        Press(key);
        _world.Run(seconds);
        Release(key);
        _world.Step();
    }

    public void Dispose() => (InputState.Device, FrameLoop.ReadInput) = (new InputDevice(), null);
}
