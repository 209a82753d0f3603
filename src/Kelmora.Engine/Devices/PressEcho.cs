using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Engine.Devices;

/// <summary>
/// Keeps a very short click from counting twice on X11. The system reports it for the mouse and again for the pointer that the mouse
/// moves. With a window manager, the second report may begin after the end of the first one, and SDL takes it for another click.
/// </summary>
internal static unsafe class PressEcho
{
    private const int Extended = 35;
    private const int Press = 4;
    private const int Release = 5;

    /// <summary>When the mouse last released a button, in milliseconds of the system.</summary>
    private static uint _released;

    /// <summary>An event of X11, or the content of an extended one, which begins in the same way.</summary>
    [StructLayout(LayoutKind.Explicit)]
    internal struct Report
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public Report* Content;

        // Of the content: the time, what reports, and the device that caused it.
        [FieldOffset(40)] public uint Time;
        [FieldOffset(48)] public int Device;
        [FieldOffset(52)] public int Source;
    }

    public static void Drop()
    {
        if (SDL_GetCurrentVideoDriver() == "x11" && Environment.Is64BitProcess)
            SDL_SetX11EventHook(&Take, 0);
    }

    /// <summary>
    /// Whether the pointer reports a press that the mouse has ended already. SDL's own times can't tell, because they say when an event
    /// was read.
    /// </summary>
    internal static bool IsEcho(in Report report)
    {
        if (report.Type != Extended || report.Kind is not (Press or Release) || report.Content is null)
            return false;
        ref readonly var content = ref *report.Content;
        var isMouse = content.Device == content.Source;
        if (isMouse && report.Kind == Release)
            _released = content.Time;
        return !isMouse && report.Kind == Press && (int)(content.Time - _released) <= 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Take(nint self, nint report) => !IsEcho(*(Report*)report);
}
