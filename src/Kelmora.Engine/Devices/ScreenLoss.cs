using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>
/// Reports that the player's session ends. On X11 the screen is lost with it, and the X11 library would end the program
/// at once; under Wayland the program could hang; Windows ends it as soon as it has handled the message.
/// </summary>
internal static unsafe partial class ScreenLoss
{
    private const int WindowProcedure = -4;
    private const uint SessionEnds = 0x16;

    private static Action? _lost;
    private static nint _wayland;
    private static nint _procedureBefore;

    /// <summary>Sets what is called when the session ends. The call has to end the program.</summary>
    public static void Watch(SDL_Window* window, Action lost)
    {
        _lost = lost;
        switch (SDL_GetCurrentVideoDriver())
        {
            case "x11":
                XSetIOErrorHandler(&Tell);
                break;
            case "wayland":
                _wayland = SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0);
                break;
            case "windows":
                var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
                _procedureBefore = SetWindowLongPtrW(handle, WindowProcedure, &Receive);
                break;
        }
    }

    /// <summary>Under Wayland, asks whether the screen is lost. To be called before events are read.</summary>
    public static void Check()
    {
        if (_wayland != 0 && wl_display_get_error(_wayland) != 0)
            _lost!();
    }

    [LibraryImport("libwayland-client.so.0")]
    private static partial int wl_display_get_error(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int index, delegate* unmanaged<nint, uint, nint, nint, nint> procedure);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Tell(nint display)
    {
        _lost!();
        return 0;
    }

    /// <summary>Receives each message to the window. The first value is 0 when the session goes on after all.</summary>
    [UnmanagedCallersOnly]
    private static nint Receive(nint window, uint message, nint first, nint second)
    {
        if (message == SessionEnds && first != 0)
            _lost!();
        return CallWindowProcW(_procedureBefore, window, message, first, second);
    }
}
