using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>
/// Reports the loss of an X11 screen, for example when the player's session ends. Without this, the X11 library would
/// end the program at once.
/// </summary>
internal static unsafe partial class ScreenLoss
{
    private static Action? _lost;

    /// <summary>Sets what is called when the screen is lost. The call has to end the program.</summary>
    public static void Watch(Action lost)
    {
        _lost = lost;
        if (SDL_GetCurrentVideoDriver() == "x11")
            XSetIOErrorHandler(&Tell);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Tell(nint display)
    {
        _lost!();
        return 0;
    }
}
