namespace Kelmora.Engine;

/// <summary>The one source of everything that is left to luck. Seed it and a run repeats itself. Main thread only.</summary>
public static class Chance
{
    private static Random _source = new();

    public static void Seed(int seed) => _source = new Random(seed);

    /// <summary>Evenly from 0 up to, but never, 1.</summary>
    public static float Float() => _source.NextSingle();

    /// <summary>Evenly between a and b.</summary>
    public static float Range(float a, float b) => a + (b - a) * _source.NextSingle();

    /// <summary>Evenly from a up to, but never, b; a itself when they are equal.</summary>
    public static int Range(int a, int b) =>
        b >= a ? (int)(a + _source.NextInt64((long)b - a)) : (int)(a - _source.NextInt64((long)a - b));

    /// <summary>Evenly from a to b, both of them possible.</summary>
    public static int RangeInclusive(int a, int b) =>
        (int)_source.NextInt64(Math.Min(a, b), Math.Max(a, b) + 1L);

    /// <summary>A point within the disc of radius 1 around zero, every spot as likely as another.</summary>
    public static Vector2 InDisc()
    {
        var (sin, cos) = MathF.SinCos(Float() * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(Float());
    }

    /// <summary>A point on the sphere of radius 1 around zero.</summary>
    public static Vector3 OnSphere()
    {
        var (sin, cos) = MathF.SinCos(Float() * MathF.Tau);
        var y = Range(-1f, 1f);
        var ring = MathF.Sqrt(1 - y * y);
        return new Vector3(cos * ring, y, sin * ring);
    }

    /// <summary>A point within the sphere of radius 1 around zero, every spot as likely as another.</summary>
    public static Vector3 InSphere() => OnSphere() * MathF.Cbrt(Float());
}
