namespace Kelmora.Engine.Devices;

/// <summary>
/// The player's hands in this frame: the one place where the game reads fingers, mouse and keys. Positions are pixels
/// with the origin at the bottom left. Touch and mouse never stand in for each other.
/// </summary>
public static class InputState
{
    /// <summary>What reports to the game: the window's device, or one that a test feeds by hand.</summary>
    public static InputDevice Device { get; set; } = new();

    public static int ScreenWidth => Device.ScreenWidth;
    public static int ScreenHeight => Device.ScreenHeight;

    /// <summary>The whole screen in pixels.</summary>
    public static Rect Screen => new(0, 0, ScreenWidth, ScreenHeight);

    public static float DotsPerInch => Device.DotsPerInch;
    public static bool HasFocus => Device.HasFocus;

    /// <summary>Fingers on the screen; one that was lifted is listed for one more frame as ended.</summary>
    public static ReadOnlySpan<Touch> Touches => Device.Touches;

    public static Vector2 MousePosition => Device.MousePosition;

    /// <summary>This frame's turn of the wheel: y up, x to the right, with fractions.</summary>
    public static Vector2 Wheel => Device.Wheel;

    /// <summary>Text and editing keys of this frame, in the order they were typed.</summary>
    public static ReadOnlySpan<TypedInput> Typed => Device.Typed;

    /// <summary>True when the player did anything at all in this frame, moving the mouse included.</summary>
    public static bool AnyInput => Device.AnyInput;

    /// <summary>Any key or mouse button is held.</summary>
    public static bool AnyHeld => Device.AnyHeld;

    public static bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);
    public static bool IsControlHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl);

    public static bool IsHeld(Key key) => Device.IsHeld(key);
    public static bool WentDown(Key key) => Device.WentDown(key);
    public static bool WentUp(Key key) => Device.WentUp(key);
    /// <inheritdoc cref="InputDevice.Use"/>
    public static void Use(Key key) => Device.Use(key);

    public static bool IsHeld(MouseButton button) => Device.IsHeld(button);
    public static bool WentDown(MouseButton button) => Device.WentDown(button);
    public static bool WentUp(MouseButton button) => Device.WentUp(button);

    /// <summary>The touch with this finger id, when the finger is listed.</summary>
    public static bool TryGetTouch(int fingerId, out Touch touch)
    {
        foreach (ref readonly var candidate in Touches)
            if (candidate.FingerId == fingerId)
            {
                touch = candidate;
                return true;
            }
        touch = default;
        return false;
    }

    /// <inheritdoc cref="InputDevice.GetLabel"/>
    public static string GetLabel(Key key) => Device.GetLabel(key);

    /// <summary>The letters that steer as the arrow keys do, as they are printed: "W A S D" on an American keyboard.</summary>
    public static string LetterCross => $"{GetLabel(Key.W)} {GetLabel(Key.A)} {GetLabel(Key.S)} {GetLabel(Key.D)}";

    /// <summary>-1, 0 or 1 along "Horizontal" (right is positive) or "Vertical" (up), from the arrows and WASD.</summary>
    public static float Axis(string name) => name switch
    {
        "Horizontal" => Axis(Key.Left, Key.A, Key.Right, Key.D),
        "Vertical" => Axis(Key.Down, Key.S, Key.Up, Key.W),
        _ => throw new ArgumentException($"There is no input axis \"{name}\".", nameof(name)),
    };

    /// <summary>Whether a button known by name went down: "Cancel" is the back key of keyboards, mice and phones.</summary>
    public static bool WentDown(string button) => button switch
    {
        "Cancel" => WentDown(Key.Back),
        _ => throw new ArgumentException($"There is no input button \"{button}\".", nameof(button)),
    };

    private static float Axis(Key low, Key lowTwin, Key high, Key highTwin) =>
        (IsHeld(high) || IsHeld(highTwin) ? 1 : 0) - (IsHeld(low) || IsHeld(lowTwin) ? 1 : 0);
}
