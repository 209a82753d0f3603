namespace Kelmora.Foundation;

/// <summary>
/// The position, rotation and scale that a transform had when this was created. It equals that transform, even
/// after the transform has moved.
/// </summary>
public readonly struct TransformInfo(Transform transform)
{
    public Transform Transform { get; } = transform;
    public Vector3 LocalPosition { get; } = transform.LocalPosition;
    public Quaternion LocalRotation { get; } = transform.LocalRotation;
    public Vector3 LocalScale { get; } = transform.LocalScale;

    public static bool operator ==(TransformInfo info, Transform? transform) => ReferenceEquals(info.Transform, transform);
    public static bool operator !=(TransformInfo info, Transform? transform) => !(info == transform);

    public override bool Equals(object? obj) => obj is Transform transform && this == transform;

    public override int GetHashCode() =>
        Hash(LocalPosition) ^ Hash(LocalScale)
        ^ Hash(new(LocalRotation.X, LocalRotation.Y, LocalRotation.Z)) ^ (LocalRotation.W.GetHashCode() >> 1);

    private static int Hash(Vector3 v) => v.X.GetHashCode() ^ (v.Y.GetHashCode() << 2) ^ (v.Z.GetHashCode() >> 2);
}
