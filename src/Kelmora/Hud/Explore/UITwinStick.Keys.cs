using Kelmora.Engine.Devices;
using Kelmora.Foundation;

namespace Kelmora.Hud;

// The letter keys walk, so that the mouse is free to aim.
public sealed partial class UITwinStick
{
    /// <summary>The arrow keys walk, too, and leave the view alone.</summary>
    public bool UseArrows;

    private Vector2 _keys;
    private TimedEvent _held;

    protected override void OnFrame()
    {
        _keys = InputState.Device.IsTextInputActive ? default : ReadKeys();
        var isNew = _held.SetChecked(Movement != default || Attack != default);
        // The newest word counts: what was held before an order steers again after it. Who gets out of a car with a key held walks on by it.
        if (_held.IsSet && Play?.Squad is { } squad && (isNew || squad.IsIdle || _held.TimeSinceEvent < squad.TimeSinceOrder))
            BeginSteering();
    }

    protected override void OnDisable()
    {
        _keys = default;
        _held.Clear();
    }

    private Vector2 ReadKeys()
    {
        var push = UseArrows ? new Vector2(InputState.Axis("Horizontal"), InputState.Axis("Vertical")) : WalkKeys.Push;
        return push.LengthSquared() > 1 ? Vector2.Normalize(push) : push;
    }
}
