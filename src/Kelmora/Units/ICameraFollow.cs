namespace Kelmora.Units;

/// <summary>An entity that can shift the point at which the camera looks while it follows the entity.</summary>
public interface ICameraFollow
{
    /// <summary>The shift in the entity's own space, so that it turns with the entity.</summary>
    Vector3 LookOffsetLocal { get; }

    Vector3 LookOffset { get; }
}
