namespace Kelmora.Engine.Devices;

/// <summary>Thrown when the machine cannot draw the game; the message tells the player why.</summary>
public sealed class GraphicsUnavailableException(string message) : Exception(message)
{
    /// <summary>Advice to the player on how to get the graphics that the game needs.</summary>
    public static string Help { get; } = "A current driver for your graphics card may bring it."
        + (OperatingSystem.IsLinux() ? " On Debian and its kin, so does: apt-get install libegl1 libgl1 libgl1-mesa-dri" : "");

    internal static GraphicsUnavailableException TooOld(string reason) =>
        new($"The game needs graphics with OpenGL 4.1 or newer.\n{Help}\n\n{reason}");
}
