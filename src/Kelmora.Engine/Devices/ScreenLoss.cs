using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>
/// Reports that the player's session ends. On X11 the screen is lost with it, and the X11 library would end the program
/// at once; Windows ends the program as soon as it has handled the message.
/// </summary>
internal static unsafe partial class ScreenLoss
{
    private const int WindowProcedure = -4;
    private const uint SessionEnds = 0x16;

    private static Action? _lost;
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
            case "windows":
                var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
                _procedureBefore = SetWindowLongPtrW(handle, WindowProcedure, &Receive);
                break;
        }
    }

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
