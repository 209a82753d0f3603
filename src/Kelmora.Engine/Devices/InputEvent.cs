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

/// <summary>Something a device reported and no frame has told yet.</summary>
internal readonly record struct InputEvent(InputEventKind Kind, long Code = 0, bool Down = false, Vector2 Value = default, string? Text = null);
