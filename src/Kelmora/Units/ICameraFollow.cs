namespace Kelmora.Units;

/// <summary>Says where the camera looks when it follows this.</summary>
public interface ICameraFollow
{
    /// <summary>Turns with the entity.</summary>
    Vector3 LookOffsetLocal { get; }

    Vector3 LookOffset { get; }
}
