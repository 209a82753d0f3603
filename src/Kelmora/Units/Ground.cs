namespace Kelmora.Units;

/// <summary>Measures along the ground, whatever the heights.</summary>
internal static class Ground
{
    public static float DistanceSqr(Vector3 a, Vector3 b)
    {
        var (x, z) = (a.X - b.X, a.Z - b.Z);
        return x * x + z * z;
    }

    /// <summary>The point so far from one toward another, or the other when it is nearer.</summary>
    public static Vector3 StepToward(Vector3 from, Vector3 to, float distance)
    {
        var way = to - from;
        var length = way.Length();
        return length <= distance ? to : from + way * (distance / length);
    }
}
