using Kelmora.Engine.Devices;

namespace Kelmora.Hud;

// The letter keys walk, so that the mouse is free to aim.
public sealed partial class UITwinStick
{
    /// <summary>The arrow keys walk, too, and leave the view alone.</summary>
    public bool UseArrows;

    private Vector2 keys;

    protected override void OnFrame()
    {
        var pushed = InputState.Device.IsTextInputActive || PlayUI is { IsCovered: true } ? default : ReadKeys();
        if (pushed == keys)
            return;
        var changes = pushed == default != (keys == default);
        keys = pushed;
        if (changes)
            Joystick_Activated();
    }

    protected override void OnDisable() => keys = default;

    private Vector2 ReadKeys()
    {
        var push = UseArrows
            ? new Vector2(InputState.Axis("Horizontal"), InputState.Axis("Vertical"))
            : new Vector2(Held(Key.D) - Held(Key.A), Held(Key.W) - Held(Key.S));
        return push.LengthSquared() > 1 ? Vector2.Normalize(push) : push;
    }

    private static int Held(Key key) => InputState.IsHeld(key) ? 1 : 0;
}
