namespace Kelmora.Engine.Devices;

/// <summary>The machine cannot draw the game; the message tells the player why.</summary>
public sealed class GraphicsUnavailableException(string message) : Exception(message);
