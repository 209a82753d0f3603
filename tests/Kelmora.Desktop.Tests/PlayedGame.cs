using Kelmora.Content;
using Kelmora.Engine.Devices;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Desktop.Tests;

/// <summary>
/// The whole program without a screen, played by the same events that a screen would send. Each frame takes a
/// sixtieth of a second, however long the machine needs for it.
/// </summary>
public sealed unsafe class PlayedGame : IDisposable
{
    private readonly ManualClock _time = new() { UtcNow = DateTime.UtcNow };
    private readonly DesktopGame _game;
    private readonly SDL_WindowID _window;

    public PlayedGame(int width = 640, int height = 360)
    {
        // Skips the test without graphics. Where there are some, the game has to start on the same driver.
        new HiddenWindow().Dispose();
        Clock.Use(_time);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        _game = new DesktopGame(width, height, isHidden: true);
        int count;
        var windows = SDL_GetWindows(&count);
        _window = SDL_GetWindowID(windows[0]);
        SDL_free((IntPtr)windows);
        RunUntil(() => Scenes.Find(AuthoredWorld.FirstScene) is { IsLoaded: true });
    }

    public GameWindow Window => _game.Window;

    public bool Run(int frames = 1)
    {
        var goesOn = true;
        while (goesOn && frames-- > 0)
        {
            _time.Advance(1 / 60d);
            goesOn = _game.Run();
        }
        return goesOn;
    }

    public void RunUntil(Func<bool> reached, int frames = 1000)
    {
        while (!reached())
            Assert.True(Run() && frames-- > 0, "The game did not reach the expected state.");
    }

    public Picture Look()
    {
        var picture = _game.TakePicture();
        RunUntil(() => picture.IsCompleted, 5);
        return picture.Result;
    }

    public void Resize(int width, int height)
    {
        SDL_SetWindowSize(SDL_GetWindowFromID(_window), width, height);
        Run();
    }

    public void Send(SDL_EventType type, int data = 0) =>
        Send(new SDL_Event { window = new SDL_WindowEvent { type = type, windowID = _window, data1 = data } });

    public void SendMouse(float x, float y) =>
        Send(new SDL_Event { motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, windowID = _window, x = x, y = y } });

    public void SendWheel(float notches, float x, float y) => Send(new SDL_Event
    {
        wheel = new SDL_MouseWheelEvent { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, windowID = _window, y = notches, mouse_x = x, mouse_y = y },
    });

    public void SendButton(bool isDown, float x, float y, SDLButton button = SDLButton.SDL_BUTTON_LEFT) => Send(new SDL_Event
    {
        button = new SDL_MouseButtonEvent
        {
            type = isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
            windowID = _window, button = (byte)button, down = isDown, x = x, y = y,
        },
    });

    public void SendFinger(SDL_EventType type, ulong finger, float x, float y) => Send(new SDL_Event
    {
        tfinger = new SDL_TouchFingerEvent { type = type, windowID = _window, touchID = (SDL_TouchID)7, fingerID = (SDL_FingerID)finger, x = x, y = y },
    });

    public void SendKey(bool isDown, SDL_Scancode key) => Send(new SDL_Event
    {
        key = new SDL_KeyboardEvent
        {
            type = isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP,
            windowID = _window, scancode = key, down = isDown,
        },
    });

    public void Dispose()
    {
        _game.Dispose();
        // The next game must not load this one, or pay wages for the minutes that a busy machine took.
        Preferences.Open(null);
        Clock.Use(new SystemClock());
    }

    private static void Send(SDL_Event report) => Assert.True(SDL_PushEvent(&report));
}
