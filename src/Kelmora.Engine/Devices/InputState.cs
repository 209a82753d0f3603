namespace Kelmora.Engine.Devices;

/// <summary>
/// The player's input in this frame; the game reads fingers, mouse and keys only here. Positions are in pixels from the
/// bottom left. A touch never counts as a mouse, nor a mouse as a touch.
/// </summary>
public static class InputState
{
    /// <summary>The source of the input: the window's device, or one to which a test reports the input.</summary>
    public static InputDevice Device { get; set; } = new();

    public static int ScreenWidth => Device.ScreenWidth;
    public static int ScreenHeight => Device.ScreenHeight;

    /// <summary>The whole screen in pixels.</summary>
    public static Rect Screen => new(0, 0, ScreenWidth, ScreenHeight);

    public static float DotsPerInch => Device.DotsPerInch;
    public static bool HasFocus => Device.HasFocus;

    /// <summary>
    /// The fingers on the screen. A finger that was lifted stays in the list for one more frame, as ended.
    /// </summary>
    public static ReadOnlySpan<Touch> Touches => Device.Touches;

    public static Vector2 MousePosition => Device.MousePosition;

    /// <summary>
    /// How far the mouse wheel was turned in this frame, in notches and parts of them: y is up, x is to the right.
    /// </summary>
    public static Vector2 Wheel => Device.Wheel;

    /// <summary>The text and the editing keys typed in this frame, in their order.</summary>
    public static ReadOnlySpan<TypedInput> Typed => Device.Typed;

    /// <summary>
    /// True when any input came or is held in this frame, including movements of the mouse and the wheel.
    /// </summary>
    public static bool AnyInput => Device.AnyInput;

    /// <summary>True when any key or mouse button is held.</summary>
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

    /// <summary>Finds the touch of a finger. Returns false when the finger is not in the list.</summary>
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

    /// <summary>
    /// The labels of the four keys that steer like the arrow keys: "W A S D" on an American keyboard.
    /// </summary>
    public static string LetterCross => $"{GetLabel(Key.W)} {GetLabel(Key.A)} {GetLabel(Key.S)} {GetLabel(Key.D)}";

    /// <summary>
    /// The direction in which the player steers with the arrow keys or WASD: -1, 0 or 1 on the axis "Horizontal" (right
    /// is positive) or "Vertical" (up is positive).
    /// </summary>
    public static float Axis(string name) => name switch
    {
        "Horizontal" => Axis(Key.Left, Key.A, Key.Right, Key.D),
        "Vertical" => Axis(Key.Down, Key.S, Key.Up, Key.W),
        _ => throw new ArgumentException($"There is no input axis \"{name}\".", nameof(name)),
    };

    /// <summary>
    /// Whether a button was pressed in this frame. The only one is "Cancel", the back key of keyboards, mice and
    /// phones.
    /// </summary>
    public static bool WentDown(string button) => button switch
    {
        "Cancel" => WentDown(Key.Back),
        _ => throw new ArgumentException($"There is no input button \"{button}\".", nameof(button)),
    };

    private static float Axis(Key low, Key lowTwin, Key high, Key highTwin) =>
        (IsHeld(high) || IsHeld(highTwin) ? 1 : 0) - (IsHeld(low) || IsHeld(lowTwin) ? 1 : 0);
}
