namespace Kelmora.Engine.Devices;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,

    /// <summary>The finger was lifted. In the next frame it is no longer in the list.</summary>
    Ended,

    /// <summary>The system ended the touch, or the window lost the focus.</summary>
    Cancelled,
}

/// <summary>A finger on the screen, in pixels from the bottom left.</summary>
/// <param name="FingerId">0 or more; stays the same until the finger is lifted.</param>
public readonly record struct Touch(int FingerId, TouchPhase Phase, Vector2 Position, Vector2 Delta)
{
    public bool IsDown => Phase < TouchPhase.Ended;
}
