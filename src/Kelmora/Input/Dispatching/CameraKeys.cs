using Kelmora.Engine.Devices;

namespace Kelmora.Input;

/// <summary>Keys that turn a gesture into one of the camera.</summary>
public static class CameraKeys
{
    /// <summary>Space does the same as Alt, because many desktops move their windows by dragging with Alt.</summary>
    public static bool IsHeld => InputState.IsHeld(Key.LeftAlt) || InputState.IsHeld(Key.RightAlt) || InputState.IsHeld(Key.Space);
}
