/*
 * Asks GraphicsDevice.OpenGL for a device through a lookup that knows only two stub functions, and
 * checks that the refusal quotes the version text of the second stub.
 */
using System.Runtime.InteropServices;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public unsafe class DeviceTests
{
    [Fact]
    public void The_error_for_too_old_graphics_names_their_version()
    {
        // Names other than these two resolve to 0, as for functions a driver lacks.
        var error = Assert.Throws<GraphicsUnavailableException>(() => GraphicsDevice.OpenGL(name => name switch
        {
            "glGetIntegerv" => (nint)(delegate* unmanaged<uint, int*, void>)&AnswerNumber,
            "glGetString" => (nint)(delegate* unmanaged<uint, byte*>)&AnswerText,
            _ => 0,
        }));
        Assert.Contains("1.1 Generic", error.Message);
    }

    // The oldest versions cannot answer with their number.
    [UnmanagedCallersOnly]
    private static void AnswerNumber(uint what, int* value) { }

    [UnmanagedCallersOnly]
    private static byte* AnswerText(uint what)
    {
        // The literal is static data, so the pointer stays valid after the fixed block; \0 ends
        // the text for native readers.
        fixed (byte* text = "1.1 Generic\0"u8)
            return text;
    }
}
