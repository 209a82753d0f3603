namespace Kelmora;

public partial class MonoEntity
{
    /// <summary>
    /// Turns a transform toward a rotation, by at most <paramref name="lookAtAmount"/> degrees. Returns how well it
    /// faced that way before, from 0 to 1.
    /// </summary>
    public static float RotateToFace(Transform transform, Quaternion lookRot, float lookAtAmount, Transform? reference = null) =>
        RotateToFace(transform, lookRot, lookAtAmount, (reference ?? transform).Forward);

    public static float RotateToFace(Transform transform, Quaternion lookRot, float lookAtAmount, Vector3 forward)
    {
        var facing = Turn.Look(forward with { Y = 0 });
        var needed = lookRot * Quaternion.Inverse(facing);
        var angle = Turn.Between(Quaternion.Identity, needed);
        if (angle != 0)
            needed = Quaternion.Slerp(Quaternion.Identity, needed, MathF.Min(1, lookAtAmount / angle));
        transform.Rotation = needed * transform.Rotation;
        return MathF.Abs(Quaternion.Dot(lookRot, facing));
    }
}
