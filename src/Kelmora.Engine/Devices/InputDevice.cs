namespace Kelmora.Engine.Devices;

/// <summary>
/// Collects the input of keyboard, mouse and fingers, and turns it into a state for each frame. A window has a device
/// of its own; tests and tools use a plain one and report the input themselves.
/// </summary>
/// <remarks>
/// Reports stay in their order. A frame takes in no more of them once it would have to show two things at once for one
/// control (a press and its release, a press and the movement after it, a drag and the release at its end); the rest is
/// taken in by the next frame.
/// </remarks>
public class InputDevice
{
    public const float FallbackDotsPerInch = 96;

    /// <summary>
    /// The position of a mouse that is outside the window or has not moved yet, far from every pixel.
    /// </summary>
    public static readonly Vector2 MouseAway = new(-10_000);

    private readonly Queue<InputEvent> _reports = new();
    private readonly Switches _keys = new(320);
    private readonly Switches _buttons = new(3);
    private readonly TouchList _touches = new();
    private readonly List<TypedInput> _typed = [];
    private bool _hasMouseMoved;
    private float _dotsPerInch = FallbackDotsPerInch;

    public int ScreenWidth { get; private set; } = 1280;
    public int ScreenHeight { get; private set; } = 720;
    public bool HasFocus { get; private set; } = true;

    /// <summary>
    /// In pixels from the bottom left. Some systems report it also while the mouse is just outside the window.
    /// </summary>
    public Vector2 MousePosition { get; private set; } = MouseAway;

    /// <summary>
    /// How far the mouse wheel was turned in this frame, in notches and parts of them: y is up, x is to the right.
    /// </summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>
    /// True when any input came or is held in this frame, including movements of the mouse and the wheel.
    /// </summary>
    public bool AnyInput { get; private set; }

    public bool AnyHeld => _keys.HeldCount > 0 || _buttons.HeldCount > 0;
    public ReadOnlySpan<Touch> Touches => _touches.All;

    /// <summary>True once a finger has touched the screen.</summary>
    public bool HasTouched { get; private set; }

    public ReadOnlySpan<TypedInput> Typed => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_typed);

    /// <summary>
    /// Pixels per inch. A screen that doesn't report its density counts as an ordinary desktop one, so this is never 0.
    /// </summary>
    public float DotsPerInch
    {
        get => _dotsPerInch;
        set => _dotsPerInch = float.IsFinite(value) && value >= 1 ? value : FallbackDotsPerInch;
    }

    /// <summary>The text in the clipboard, shared with other programs.</summary>
    public virtual string ClipboardText { get; set; } = "";

    /// <summary>True between <see cref="StartTextInput"/> and <see cref="StopTextInput"/>.</summary>
    public bool IsTextInputActive { get; private set; }

    /// <summary>The letter printed on a key, which differs between the keyboards of different countries.</summary>
    public virtual string GetLabel(Key key) => key.ToString();

    public bool IsHeld(Key key) => _keys.IsHeld((int)key);
    public bool WentDown(Key key) => _keys.WentDown((int)key);
    public bool WentUp(Key key) => _keys.WentUp((int)key);
    public bool IsHeld(MouseButton button) => _buttons.IsHeld((int)button);
    public bool WentDown(MouseButton button) => _buttons.WentDown((int)button);
    public bool WentUp(MouseButton button) => _buttons.WentUp((int)button);

    /// <summary>
    /// Marks the press of a key as handled: for the rest of this frame, <see cref="WentDown(Key)"/> is false for it.
    /// </summary>
    public void Use(Key key) => _keys.Forget((int)key);

    /// <summary>
    /// Starts the input of text. Screen keyboards and input methods appear beside the given rectangle, in pixels from
    /// the bottom left.
    /// </summary>
    public virtual void StartTextInput(Vector2 position, Vector2 size) => IsTextInputActive = true;

    public virtual void StopTextInput() => IsTextInputActive = false;

    public void Resize(int width, int height)
    {
        ScreenWidth = Math.Max(width, 1);
        ScreenHeight = Math.Max(height, 1);
    }

    public void Press(Key key) => Report(new(InputEventKind.Key, (long)key, true));
    public void Release(Key key) => Report(new(InputEventKind.Key, (long)key));
    public void Repeat(Key key) => Report(new(InputEventKind.KeyRepeat, (long)key, true));
    public void Type(string text) => Report(new(InputEventKind.Text, Text: text));
    public void Press(MouseButton button) => Report(new(InputEventKind.MouseButton, (long)button, true));
    public void Release(MouseButton button) => Report(new(InputEventKind.MouseButton, (long)button));
    public void MoveMouse(Vector2 position) => Report(new(InputEventKind.MouseMove, Value: position));
    public void Scroll(Vector2 notches) => Report(new(InputEventKind.Wheel, Value: notches));

    /// <param name="finger">The device's own number for the finger. The game gets a small number in its place.</param>
    public void TouchDown(long finger, Vector2 position)
    {
        HasTouched = true;
        Report(new(InputEventKind.TouchDown, finger, Value: position));
    }

    public void TouchMove(long finger, Vector2 position) => Report(new(InputEventKind.TouchMove, finger, Value: position));
    public void TouchUp(long finger, Vector2 position) => Report(new(InputEventKind.TouchUp, finger, Value: position));
    public void TouchCancel(long finger) => Report(new(InputEventKind.TouchCancel, finger));
    public void Focus(bool hasFocus) => Report(new(InputEventKind.Focus, Down: hasFocus));

    /// <summary>Turns the input reported since the last frame into the state of this frame.</summary>
    public void BeginFrame()
    {
        _keys.BeginFrame();
        _buttons.BeginFrame();
        _touches.BeginFrame();
        _typed.Clear();
        Wheel = default;
        AnyInput = _hasMouseMoved = false;

        while (_reports.TryPeek(out var report) && TryTell(report))
        {
            _reports.Dequeue();
            AnyInput |= report.Kind != InputEventKind.Focus;
        }
        AnyInput |= AnyHeld || _touches.All.Length > 0;
    }

    private void Report(in InputEvent report) => _reports.Enqueue(report);

    private bool TryTell(in InputEvent report)
    {
        switch (report.Kind)
        {
            case InputEventKind.Key:
                if (!_keys.TrySet((int)report.Code, report.Down))
                    return false;
                if (report.Down)
                    AddTyped((Key)report.Code, isRepeat: false);
                return true;
            case InputEventKind.KeyRepeat:
                AddTyped((Key)report.Code, isRepeat: true);
                return true;
            case InputEventKind.Text:
                _typed.Add(new TypedInput(report.Text, Key.None, false));
                return true;
            case InputEventKind.MouseButton:
                // If the mouse moved in this frame, the release waits for the next one, so that a drag sees the whole
                // movement with the button held.
                if (!report.Down && _hasMouseMoved && _buttons.IsHeld((int)report.Code))
                    return false;
                return _buttons.TrySet((int)report.Code, report.Down);
            case InputEventKind.MouseMove:
                // Movement after a press or release waits for the next frame, so that the click keeps the position
                // where it happened.
                if (_buttons.AnyChanged && report.Value != MousePosition)
                    return false;
                _hasMouseMoved |= report.Value != MousePosition;
                MousePosition = report.Value;
                return true;
            case InputEventKind.Wheel:
                Wheel += report.Value;
                return true;
            case InputEventKind.Focus:
                return TryTellFocus(report.Down);
            default:
                // A touch puts the mouse away until it moves again, unless one of its buttons is held.
                if (report.Kind == InputEventKind.TouchDown && _buttons is { HeldCount: 0, AnyChanged: false })
                    MousePosition = MouseAway;
                return _touches.TryTell(report);
        }
    }

    private void AddTyped(Key key, bool isRepeat) => _typed.Add(new TypedInput(null, key, isRepeat,
        IsShift: IsHeld(Key.LeftShift) || IsHeld(Key.RightShift),
        IsCommand: IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftMeta) || IsHeld(Key.RightMeta)));

    private bool TryTellFocus(bool hasFocus)
    {
        if (!hasFocus)
        {
            if (_keys.AnyWentDown || _buttons.AnyWentDown || !_touches.TryCancelAll())
                return false;
            _keys.ReleaseAll();
            _buttons.ReleaseAll();
        }
        HasFocus = hasFocus;
        return true;
    }
}
