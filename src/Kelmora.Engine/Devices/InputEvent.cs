namespace Kelmora.Engine.Devices;

internal enum InputEventKind
{
    Key,
    KeyRepeat,
    Text,
    MouseButton,
    MouseMove,
    Wheel,
    TouchDown,
    TouchMove,
    TouchUp,
    TouchCancel,
    Focus,
}

/// <summary>Input that was reported by a device but is not yet part of a frame's state.</summary>
internal readonly record struct InputEvent(InputEventKind Kind, long Code = 0, bool Down = false, Vector2 Value = default, string? Text = null);
