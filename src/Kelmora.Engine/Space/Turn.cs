namespace Kelmora.Engine;

/// <summary>Rotations in degrees: positive yaw takes forward to the right, positive pitch takes it down.</summary>
public static class Turn
{
    public static Quaternion About(Vector3 axis, float degrees)
    {
        axis = axis.Unit();
        return axis == default ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis, degrees * Scalar.ToRadians);
    }

    /// <summary>Makes a rotation that rolls first, then pitches, then yaws.</summary>
    public static Quaternion Euler(float pitch, float yaw, float roll) =>
        Quaternion.CreateFromYawPitchRoll(yaw * Scalar.ToRadians, pitch * Scalar.ToRadians, roll * Scalar.ToRadians);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>
    /// The pitch, yaw and roll of a rotation in degrees, each from 0 to below 360. <see cref="Euler(Vector3)"/> is the
    /// inverse.
    /// </summary>
    public static Vector3 Angles(Quaternion q)
    {
        q = Quaternion.Normalize(q);
        var sinPitch = 2 * (q.W * q.X - q.Y * q.Z);
        float pitch, yaw, roll;
        if (MathF.Abs(sinPitch) > 0.99999f)
        {
            pitch = MathF.CopySign(90, sinPitch);
            yaw = MathF.Atan2(2 * (q.W * q.Y - q.X * q.Z), 1 - 2 * (q.Y * q.Y + q.Z * q.Z)) * Scalar.ToDegrees;
            roll = 0;
        }
        else
        {
            pitch = MathF.Asin(sinPitch) * Scalar.ToDegrees;
            yaw = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) * Scalar.ToDegrees;
            roll = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) * Scalar.ToDegrees;
        }
        return new(Positive(pitch), Positive(yaw), Positive(roll));

        static float Positive(float degrees) => degrees < 0 ? degrees + 360 : degrees;
    }

    /// <summary>
    /// The rotation that looks along a direction, with its upper side as near to <paramref name="up"/> as possible. A
    /// direction of length 0 counts as z.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = forward.Unit();
        if (z == default)
            return Quaternion.Identity;
        var x = Vector3.Cross(up, z).Unit();
        if (x == default)
            x = Vector3.Cross(MathF.Abs(z.Y) < 0.9f ? Vector3.UnitY : -Vector3.UnitZ * MathF.Sign(z.Y), z).Unit();
        var y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1)));
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    /// <summary>The angle in degrees between two rotations.</summary>
    public static float Between(Quaternion a, Quaternion b)
    {
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 0.999999f ? 0 : MathF.Acos(dot) * 2 * Scalar.ToDegrees;
    }

    public static Vector3 Rotate(this Quaternion rotation, Vector3 vector) => Vector3.Transform(vector, rotation);
}
