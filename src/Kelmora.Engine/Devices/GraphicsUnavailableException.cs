namespace Kelmora.Engine.Devices;

/// <summary>The machine cannot draw the game; the message tells the player why.</summary>
public sealed class GraphicsUnavailableException(string message) : Exception(message)
{
    internal static GraphicsUnavailableException TooOld(string reason) =>
        new($"The game needs graphics with OpenGL 4.1 or newer.\nA current driver for your graphics card may bring it.\n\n{reason}");
}
