namespace Kelmora.Zombies;

/// <summary>The horde's own luck: the same seed gives the same horde on every machine.</summary>
public struct ZombieRandom(uint state)
{
    // An empty state would stay empty for ever.
    public uint State = state == 0 ? 1 : state;

    /// <summary>The state before it advances.</summary>
    public uint Next()
    {
        var value = State;
        State = Step(value);
        return value;
    }

    /// <summary>Evenly from 0 up to, but never, 1.</summary>
    public float Float() => ToFraction(Next());

    /// <summary>Evenly from 0 to before the limit.</summary>
    public int Below(int limit) => (int)((Next() * (ulong)limit) >> 32);

    public static float ToFraction(uint state) => (state >> 9) / 8388608f;

    public static uint Step(uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state;
    }

    /// <summary>Spreads neighbouring numbers far apart.</summary>
    public static uint Hash(uint value)
    {
        value = value ^ 61 ^ (value >> 16);
        value *= 9;
        value ^= value >> 4;
        value *= 0x27D4EB2D;
        return value ^ (value >> 15);
    }
}
