namespace Kelmora.Mathematics;

/// <summary>Luck that belongs to a seed: the same one gives the same numbers on every machine.</summary>
public struct RandomSequence(uint state)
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

    /// <summary>A number in [0, 1) that belongs to a moment: added before rounding down, it keeps an ease over whole steps moving.</summary>
    public static float AtMoment(float time) => ToFraction(Step(BitConverter.SingleToUInt32Bits(time)));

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
