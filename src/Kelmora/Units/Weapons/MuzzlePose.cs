namespace Kelmora.Units;

/// <summary>Where a shot leaves, and where the muzzle points.</summary>
public readonly record struct MuzzlePose(Vector3 Position, Quaternion Rotation)
{
    public Vector3 Forward => Rotation.Rotate(Vector3.UnitZ);

    public static implicit operator MuzzlePose(Transform transform) => new(transform.Position, transform.Rotation);
}
