using Kelmora.Engine.Devices;
using Kelmora.Foundation;

namespace Kelmora.Hud;

// The letter keys steer the squad, so that the mouse is free to aim.
public sealed partial class UITwinStick
{
    /// <summary>True when the arrow keys steer the squad as well, instead of moving the view.</summary>
    public bool UseArrows;

    private Vector2 _keys;
    private TimedEvent _held;

    protected override void OnFrame()
    {
        _keys = InputState.Device.IsTextInputActive ? default : ReadKeys();
        var isNew = _held.SetChecked(Movement != default || Attack != default);
        // Steering takes over when a key is pressed anew, when the squad has nothing to do, or when a key was pressed after the
        // last order.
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
