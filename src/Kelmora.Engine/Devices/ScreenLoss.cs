using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>X11 ends a program at once when its screen is gone, as when the player's session ends. Here it learns of it first.</summary>
internal static unsafe partial class ScreenLoss
{
    private static Action? _lost;

    /// <summary>What is called then must end the program.</summary>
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
