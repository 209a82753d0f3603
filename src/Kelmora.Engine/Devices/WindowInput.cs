using SDL;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>The keyboard, mouse, fingers and clipboard of a window.</summary>
internal sealed unsafe class WindowInput(SDL_Window* window) : InputDevice
{
    public override string ClipboardText
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    // With key_event, keyboards of other scripts give the Latin letter that is printed on the key as well.
    public override string GetLabel(Key key) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, key_event: true)) is { Length: > 0 } label ? label
            : base.GetLabel(key);

    public override void StartTextInput(Vector2 position, Vector2 size)
    {
        base.StartTextInput(position, size);
        var density = Density;
        var area = new SDL_Rect
        {
            x = (int)(position.X / density),
            y = (int)((ScreenHeight - position.Y - size.Y) / density),
            w = (int)(size.X / density),
            h = (int)(size.Y / density),
        };
        SDL_SetTextInputArea(window, &area, 0);
        SDL_StartTextInput(window);
    }

    public override void StopTextInput()
    {
        base.StopTextInput();
        SDL_StopTextInput(window);
    }

    /// <summary>
    /// Reads the size and pixel density of the window, which both change when it moves to another screen.
    /// </summary>
    public void Measure()
    {
        int width, height, left, top;
        if (SDL_GetWindowSizeInPixels(window, &width, &height) && width > 0 && height > 0 && (width, height) != (ScreenWidth, ScreenHeight))
        {
            Resize(width, height);
            // A resting mouse is elsewhere in the window now, and the system reports that only once it moves.
            if (MousePosition != MouseAway && SDL_GetMouseFocus() == window && SDL_GetWindowPosition(window, &left, &top))
            {
                float x, y;
                SDL_GetGlobalMouseState(&x, &y);
                MoveMouse(ToPixels(x - left, y - top));
            }
        }
        DotsPerInch = FallbackDotsPerInch * SDL_GetWindowDisplayScale(window);
    }

    public void Take(in SDL_Event report)
    {
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN when report.key.repeat:
                Repeat(ToKey(report.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Press(ToKey(report.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Release(ToKey(report.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                if (report.text.GetText() is { Length: > 0 } text)
                    Type(text);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                MoveMouse(MouseAway);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when report.motion.which != SDL_TOUCH_MOUSEID:
                MoveMouse(ToPixels(report.motion.x, report.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL when report.wheel.which != SDL_TOUCH_MOUSEID:
                // The mouse's position may have been reset by a touch, so it is set again.
                MoveMouse(ToPixels(report.wheel.mouse_x, report.wheel.mouse_y));
                Scroll(new Vector2(report.wheel.x, report.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP
                when report.button.which != SDL_TOUCH_MOUSEID:
                TakeButton(report.button);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or
                SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(report.tfinger);
                break;
        }
    }

    private float Density => SDL_GetWindowPixelDensity(window) is > 0 and var density ? density : 1;

    // The game knows only one Enter.
    private static Key ToKey(SDL_Scancode code) => code == SDL_Scancode.SDL_SCANCODE_KP_ENTER ? Key.Enter : (Key)code;

    // The topmost row of pixels is 0 to the system and the last one to the game.
    private Vector2 ToPixels(float x, float y) => new(x * Density, ScreenHeight - 1 - MathF.Floor(y * Density));

    private void TakeButton(in SDL_MouseButtonEvent report)
    {
        var button = (int)report.button switch
        {
            SDL_BUTTON_LEFT => MouseButton.Left,
            SDL_BUTTON_RIGHT => MouseButton.Right,
            SDL_BUTTON_MIDDLE => MouseButton.Middle,
            _ => (MouseButton)(-1),
        };
        if (button < 0)
            return;
        MoveMouse(ToPixels(report.x, report.y));
        if (report.down)
            Press(button);
        else
            Release(button);
    }

    private void TakeFinger(in SDL_TouchFingerEvent report)
    {
        // A trackpad counts as a mouse; only fingers on a touch screen point at something in the picture.
        if (report.touchID == SDL_MOUSE_TOUCHID || SDL_GetTouchDeviceType(report.touchID) > SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;
        var finger = (long)(ulong)report.fingerID;
        var position = new Vector2(report.x * ScreenWidth, (1 - report.y) * ScreenHeight);
        switch (report.type)
        {
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                TouchDown(finger, position);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                TouchMove(finger, position);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                TouchUp(finger, position);
                break;
            default:
                TouchCancel(finger);
                break;
        }
    }
}
