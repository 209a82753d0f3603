using Kelmora.Engine.Devices;

namespace Kelmora.Hud;

// The letter keys walk, so that the mouse is free to aim.
public sealed partial class UITwinStick
{
    /// <summary>The arrow keys walk, too, and leave the view alone.</summary>
    public bool UseArrows;

    private Vector2 keys;
    private bool areKeysHeeded;

    protected override void OnFrame()
    {
        keys = InputState.Device.IsTextInputActive || PlayUI is { IsCovered: true } ? default : ReadKeys();
        // Who gets out of a car with a key held walks on by it.
        areKeysHeeded = keys != default && (areKeysHeeded || BeginSteering());
    }

    protected override void OnDisable()
    {
        keys = default;
        areKeysHeeded = false;
    }

    private Vector2 ReadKeys()
    {
        var push = UseArrows ? new Vector2(InputState.Axis("Horizontal"), InputState.Axis("Vertical")) : WalkKeys.Push;
        return push.LengthSquared() > 1 ? Vector2.Normalize(push) : push;
    }
}
