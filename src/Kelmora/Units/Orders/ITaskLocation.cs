namespace Kelmora.Units;

/// <summary>An order that leads to a place.</summary>
public interface ITaskLocation
{
    Vector3 Location { get; }

    /// <summary>Whether the camera looks ahead toward the place.</summary>
    bool EnableCameraOffset { get; }
}
