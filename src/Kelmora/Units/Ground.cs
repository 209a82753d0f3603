namespace Kelmora.Units;

/// <summary>Distances and steps between places on the land.</summary>
internal static class Ground
{
    public static float DistanceSqr(Vector3 a, Vector3 b)
    {
        var (x, z) = (a.X - b.X, a.Z - b.Z);
        return x * x + z * z;
    }

    /// <summary>The squared distance of a place from a straight way.</summary>
    public static float DistanceSqr(Vector3 place, Vector3 from, Vector3 to)
    {
        var way = (to - from) with { Y = 0 };
        var along = way == default ? 0 : Scalar.Clamp01(Vector3.Dot(place - from, way) / way.LengthSquared());
        return DistanceSqr(place, from + way * along);
    }

    /// <summary>The point at that distance from one place toward another, or the other place when it is nearer.</summary>
    public static Vector3 StepToward(Vector3 from, Vector3 to, float distance)
    {
        var way = to - from;
        var length = way.Length();
        return length <= distance ? to : from + way * (distance / length);
    }
}
