namespace Kelmora.Engine.Devices;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,

    /// <summary>The finger was lifted. The next frame no longer lists it.</summary>
    Ended,

    /// <summary>The system took the finger away, or the window lost its focus.</summary>
    Cancelled,
}

/// <summary>One finger on the screen, in pixels from the bottom left.</summary>
/// <param name="FingerId">0 or more, stable from touching down to lifting.</param>
public readonly record struct Touch(int FingerId, TouchPhase Phase, Vector2 Position, Vector2 Delta)
{
    public bool IsDown => Phase < TouchPhase.Ended;
}
