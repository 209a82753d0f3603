namespace Kelmora.Engine;

public static class VectorExtensions
{
    private const float ShortestLength = 1e-5f;

    /// <summary>The vector scaled to length 1, or zero when it is too short to have a direction.</summary>
    public static Vector3 Unit(this Vector3 v)
    {
        var length = v.Length();
        return length > ShortestLength ? v / length : default;
    }

    public static Vector2 Unit(this Vector2 v)
    {
        var length = v.Length();
        return length > ShortestLength ? v / length : default;
    }

    /// <summary>True when two points are so close that the difference doesn't matter.</summary>
    public static bool IsNear(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;
}
