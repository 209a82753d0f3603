namespace Kelmora.Units;

/// <summary>An order that leads somewhere.</summary>
public interface ITaskLocation
{
    Vector3 Location { get; }

    /// <summary>Whether the camera looks ahead toward it.</summary>
    bool EnableCameraOffset { get; }
}
