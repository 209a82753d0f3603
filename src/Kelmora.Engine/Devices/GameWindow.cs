using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>The game's window, with an OpenGL context to draw in and the input devices that belong to it.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    // In nanoseconds. One Wayland desktop ends the game when it goes in and out of full screen faster than this.
    private const ulong LeastTimeBetweenSwitches = 500_000_000;

    private static readonly (int Major, int Minor)[] Versions = [(4, 3), (4, 1)];

    private readonly WindowInput _input;
    private readonly GCHandle _self;
    private SDL_Window* _window;
    private SDL_GLContextState* _context;
    private bool _returnsMaximised;
    private ulong _nextSwitch;

    private GameWindow(SDL_Window* window, SDL_GLContextState* context)
    {
        _window = window;
        _context = context;
        _input = new WindowInput(window);
        _input.Measure();
        SDL_GL_SetSwapInterval(0);
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(_self));
        ScreenLoss.Watch(window, () => Lost?.Invoke());
        PressEcho.Drop();
    }

    /// <summary>Raised when the window gains (true) or loses (false) the focus.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>
    /// Raised repeatedly while the player drags the window's edge. On some systems <see cref="ReadEvents"/> doesn't
    /// return during that time, so the listener has to draw the frames.
    /// </summary>
    public event Action? Resizing;

    /// <summary>
    /// Raised when the player's session ends or the screen is lost. Nothing can be drawn after that, so the listener has
    /// to end the program.
    /// </summary>
    public event Action? Lost;

    public InputDevice Input => _input;
    public int Width => _input.ScreenWidth;
    public int Height => _input.ScreenHeight;
    public bool HasFocus { get; private set; } = true;

    /// <summary>True while the window is minimised or hidden, so that there is nothing to draw on.</summary>
    public bool IsMinimised { get; private set; }

    /// <summary>
    /// True when the player has asked to close the window. The window stays open until it is disposed.
    /// </summary>
    public bool IsClosing { get; private set; }

    /// <summary>Opens the window with the newest version of OpenGL that the game can use. It is hidden until <see cref="Show"/>.</summary>
    /// <exception cref="GraphicsUnavailableException">There is no screen, or the graphics are too old.</exception>
    public static GameWindow Open(string title, int width, int height)
    {
        // Keeps SDL from reporting each finger also as a mouse, each mouse also as a finger, and a pen also as a
        // finger.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        SDL_SetAppMetadata(title, null, "game." + title.ToLowerInvariant());
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new GraphicsUnavailableException($"{title} found no screen to open its window on.\n\n{SDL_GetError()}");

        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        (width, height) = Enlarge(width, height);
        // On a screen that is too small for the window and its frame, the title bar could lie out of reach, so the window
        // is maximised. Its own size still has to fit, for when the player restores it.
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
        {
            var (most, highest) = (room.w * 7 / 8, room.h * 7 / 8);
            if (width > most || height > highest)
                flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
            (width, height) = (Math.Min(width, most), Math.Min(height, highest));
        }

        foreach (var (major, minor) in Versions)
        {
            SDL_GL_ResetAttributes();
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

            var window = SDL_CreateWindow(title, width, height, flags);
            if (window is null)
                continue;
            var context = SDL_GL_CreateContext(window);
            if (context is not null)
                return new GameWindow(window, context);
            SDL_DestroyWindow(window);
        }

        var reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        throw GraphicsUnavailableException.TooOld(reason ?? "");
    }

    /// <summary>On a machine without a screen, has the game drawn into memory from now on.</summary>
    public static void DoWithoutScreen()
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        else
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
    }

    /// <summary>
    /// Shows an error message in a box of the operating system, for errors that leave the game without a window.
    /// </summary>
    public static void ShowMessage(string title, string message)
    {
        Console.Error.WriteLine(message);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);
    }

    public static nint GetProcAddress(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Takes in all events of the window and its input devices since the last call.</summary>
    public void ReadEvents()
    {
        ScreenLoss.Check();
        SDL_Event report;
        while (SDL_PollEvent(&report))
            Take(report);
    }

    /// <summary>Sleeps until the window has an event, or until the time is over.</summary>
    public void Wait(int milliseconds) => SDL_WaitEventTimeout(null, milliseconds);

    /// <summary>Copies the picture that was drawn and is about to be presented.</summary>
    public Picture TakePicture()
    {
        var (width, height) = (Width, Height);
        var read = GraphicsDevice.Current.ReadScreen();
        read.Wait();
        var rows = read.Data<Color32>();

        // OpenGL returns the rows from bottom to top.
        var picture = new Color32[rows.Length];
        for (var row = 0; row < height; row++)
            rows.Slice(row * width, width).CopyTo(picture.AsSpan((height - 1 - row) * width));
        return new Picture(width, height, picture);
    }

    /// <summary>Sets the icon of the window, in its title and in the task bar.</summary>
    public void SetIcon(Picture icon)
    {
        fixed (Color32* pixels = icon.Pixels)
        {
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, icon.Width * sizeof(Color32));
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>Shows the window on the screen.</summary>
    /// <param name="leastWidth">The smallest width to which the player can make the window.</param>
    /// <param name="leastHeight">The smallest height to which the player can make the window.</param>
    public void Show(int leastWidth, int leastHeight)
    {
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        // Set later, the limit would give a maximised window its own size again.
        SDL_SetWindowMinimumSize(_window, Math.Min(leastWidth, width), Math.Min(leastHeight, height));
        SDL_ShowWindow(_window);
    }

    /// <summary>Shows the finished picture on the screen.</summary>
    public void Present() => SDL_GL_SwapWindow(_window);

    public void Dispose()
    {
        if (_window is null)
            return;
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(_self));
        _self.Free();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        _window = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(IntPtr self, SDL_Event* report)
    {
        if (report->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && report->window.data1 != 0)
        {
            var window = (GameWindow)GCHandle.FromIntPtr(self).Target!;
            window._input.Measure();
            window.Resizing?.Invoke();
        }
        return true;
    }

    private void Take(in SDL_Event report)
    {
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                ChangeFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                ChangeFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN or
                SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                IsMinimised = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED or
                SDL_EventType.SDL_EVENT_WINDOW_SHOWN or SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                // Wine reports a minimised window as exposed, too.
                IsMinimised = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or
                SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                _input.Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED or SDL_EventType.SDL_EVENT_QUIT:
                IsClosing = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN when _returnsMaximised:
                _returnsMaximised = false;
                SDL_MaximizeWindow(_window);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when report.key.scancode == SDL_Scancode.SDL_SCANCODE_F11:
                if (!report.key.repeat && report.key.timestamp >= _nextSwitch)
                {
                    _nextSwitch = report.key.timestamp + LeastTimeBetweenSwitches;
                    SwitchFullScreen();
                }
                break;
            default:
                _input.Take(report);
                break;
        }
    }

    private void SwitchFullScreen()
    {
        var state = SDL_GetWindowFlags(_window);
        var fills = (state & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0;
        // Other systems bring a maximised window back by themselves.
        if (fills && SDL_GetCurrentVideoDriver() is "wayland" or "x11")
            _returnsMaximised = (state & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        // Under Wayland, a window that goes straight from full screen to maximised can become too high by its title bar,
        // which one desktop cuts off and another one answers by ending the game. So it has its own size in between.
        if (fills && _returnsMaximised && SDL_GetCurrentVideoDriver() == "wayland")
            SDL_RestoreWindow(_window);
        SDL_SetWindowFullscreen(_window, fills);
        // SDL can't handle the loss of an X11 screen while it waits for such a change. Under Wayland, it would wait here for a lost
        // screen forever.
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SyncWindow(_window);
    }

    /// <summary>
    /// Converts a size to the units of the system. On a dense screen these are pixels, unless the system itself enlarges
    /// the window there.
    /// </summary>
    private static (int Width, int Height) Enlarge(int width, int height)
    {
        var scale = MathF.Max(SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()), 1);
        return ((int)(width * scale), (int)(height * scale));
    }

    private void ChangeFocus(bool hasFocus)
    {
        if (HasFocus == hasFocus)
            return;
        HasFocus = hasFocus;
        _input.Focus(hasFocus);
        FocusChanged?.Invoke(hasFocus);
    }
}
