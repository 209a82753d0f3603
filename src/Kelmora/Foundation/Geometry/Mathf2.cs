namespace Kelmora.Foundation;

/// <summary>An inverse lerp, and cheap random numbers that belong to a seed.</summary>
public static class Mathf2
{
    private const uint HashFactor = 1471;

    /// <summary>How far value is on the way from min to max, 0 to 1. Equal ends make a step.</summary>
    public static float Unlerp(float min, float max, float value)
    {
        if (min > max)
            return 1 - Unlerp(max, min, value);
        if (value < min)
            return 0;
        return value >= max ? 1 : (value - min) / (max - min);
    }

    /// <summary>16 bits, always the same for one seed.</summary>
    public static int SeededRandom(int seed) => (int)(Hash(seed) & 0xFFFF);

    /// <summary>From 0 to below 1 in 2048 steps, always the same for one seed.</summary>
    public static float SeededRandomUF(int seed) => (Hash(seed) & 0x7FF) / 2048f;

    /// <summary>One step of a walk through pseudo-random numbers.</summary>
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
