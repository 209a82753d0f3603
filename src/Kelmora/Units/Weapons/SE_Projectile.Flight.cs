namespace Kelmora.Units;

// The mathematics of thrown things. Downward is negative.
partial class SE_Projectile
{
    public const float Gravity = -30;

    /// <summary>The flatter angle, in radians, at which a throw reaches a place; 45 degrees when the place is too far away.</summary>
    public static float ComputeLaunchAngle(float x, float y, float speed)
    {
        const float g = -Gravity;
        var square = speed * speed;
        var root = square * square - g * (g * x * x + 2 * y * square);
        return root < 0 ? MathF.PI / 4 : MathF.Atan((square - MathF.Sqrt(root)) / (g * x));
    }

    public static float ComputeFlightTime(float angle, float y, float speed)
    {
        const float g = -Gravity;
        var rise = speed * MathF.Sin(angle);
        return (rise + MathF.Sqrt(rise * rise - 2 * g * y)) / g;
    }

    public static float ComputeYDelta(float speed, float time) => speed * time + Gravity * time * time / 2;

    public static Vector3 ComputeDelta(Vector3 velocity, float time) =>
        new(velocity.X * time, ComputeYDelta(velocity.Y, time), velocity.Z * time);

    /// <summary>A point of the curve that leaves and arrives with the given tangents.</summary>
    public static Vector3 ComputeBezier(Vector3 from, Vector3 fromTangent, Vector3 to, Vector3 toTangent, float u, out Vector3 tangent)
    {
        u = Scalar.Clamp01(u);
        var (u2, u3) = (u * u, u * u * u);
        tangent = (6 * u2 - 6 * u) * from + (3 * u2 - 4 * u + 1) * fromTangent + (6 * u - 6 * u2) * to + (3 * u2 - 2 * u) * toTangent;
        return (2 * u3 - 3 * u2 + 1) * from + (u3 - 2 * u2 + u) * fromTangent + (3 * u2 - 2 * u3) * to + (u3 - u2) * toTangent;
    }
}
