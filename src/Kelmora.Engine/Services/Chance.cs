namespace Kelmora.Engine;

/// <summary>
/// The random numbers of the whole game. With the same seed, a run repeats itself. May only be used on the main thread.
/// </summary>
public static class Chance
{
    private static Random _source = new();

    public static void Seed(int seed) => _source = new Random(seed);

    /// <summary>A random number from 0 to below 1.</summary>
    public static float Float() => _source.NextSingle();

    /// <summary>A random number between a and b.</summary>
    public static float Range(float a, float b) => a + (b - a) * _source.NextSingle();

    /// <summary>A random whole number from a to below b, or a when both are equal.</summary>
    public static int Range(int a, int b) =>
        b >= a ? (int)(a + _source.NextInt64((long)b - a)) : (int)(a - _source.NextInt64((long)a - b));

    /// <summary>A random whole number from a to b, including both.</summary>
    public static int RangeInclusive(int a, int b) =>
        (int)_source.NextInt64(Math.Min(a, b), Math.Max(a, b) + 1L);

    /// <summary>A random point in the circle of radius 1 around zero, evenly spread.</summary>
    public static Vector2 InDisc()
    {
        var (sin, cos) = MathF.SinCos(Float() * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(Float());
    }

    /// <summary>A random point on the surface of the sphere of radius 1 around zero, evenly spread.</summary>
    public static Vector3 OnSphere()
    {
        var (sin, cos) = MathF.SinCos(Float() * MathF.Tau);
        var y = Range(-1f, 1f);
        var ring = MathF.Sqrt(1 - y * y);
        return new Vector3(cos * ring, y, sin * ring);
    }

    /// <summary>A random point in the sphere of radius 1 around zero, evenly spread.</summary>
    public static Vector3 InSphere() => OnSphere() * MathF.Cbrt(Float());
}
