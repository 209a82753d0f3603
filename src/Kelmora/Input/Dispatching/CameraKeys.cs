using Kelmora.Engine.Devices;

namespace Kelmora.Input;

/// <summary>The keys with which a gesture moves the camera.</summary>
public static class CameraKeys
{
    /// <summary>
    /// True while Alt or Space is held. Space is there because many desktops move windows by dragging with Alt.
    /// </summary>
    public static bool IsHeld => InputState.IsHeld(Key.LeftAlt) || InputState.IsHeld(Key.RightAlt) || InputState.IsHeld(Key.Space);
}
