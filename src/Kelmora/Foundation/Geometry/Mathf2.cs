namespace Kelmora.Foundation;

/// <summary>An inverse interpolation, and fast random numbers that depend only on a seed.</summary>
public static class Mathf2
{
    private const uint HashFactor = 1471;

    /// <summary>
    /// How far the value is on the way from min to max, limited to 0 to 1. When both are equal, the result is 0 below
    /// them and 1 from there on.
    /// </summary>
    public static float Unlerp(float min, float max, float value)
    {
        if (min > max)
            return 1 - Unlerp(max, min, value);
        if (value < min)
            return 0;
        return value >= max ? 1 : (value - min) / (max - min);
    }

    /// <summary>A random number of 16 bits, always the same for one seed.</summary>
    public static int SeededRandom(int seed) => (int)(Hash(seed) & 0xFFFF);

    /// <summary>A random number from 0 to below 1, in 2048 steps, always the same for one seed.</summary>
    public static float SeededRandomUF(int seed) => (Hash(seed) & 0x7FF) / 2048f;

    /// <summary>Returns the pseudo-random number that follows this one.</summary>
    public static uint Permute(uint rnd)
    {
        rnd *= HashFactor;
        rnd ^= rnd >> 7;
        return rnd ^ (rnd >> 10);
    }

    private static uint Hash(int seed)
    {
        var x = (uint)seed * 7919 + 1;
        x ^= x * HashFactor;
        x ^= x >> 4;
        return x ^ (x >> 8);
    }
}
