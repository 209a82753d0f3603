/*
 * Takes points from a bone's space to that of the recorded vertices, and back.
 */
namespace Kelmora.Rendering;

/// <summary>A rotation, followed by a translation.</summary>
public readonly record struct RigidTransform(Quaternion Rotation, Vector3 Position)
{
    public static readonly RigidTransform Identity = new(Quaternion.Identity, default);

    public Vector3 Apply(Vector3 point) => Rotation.Rotate(point) + Position;

    /// <summary>
    /// Undoes Apply in reverse order, the translation first.
    /// </summary>
    public Vector3 ApplyInverse(Vector3 point) => Quaternion.Inverse(Rotation).Rotate(point - Position);
}
