namespace Kelmora.Mathematics;

/// <summary>Random numbers from a seed: the same seed gives the same numbers on every machine.</summary>
public struct RandomSequence(uint state)
{
    // From a state of 0, all further states would be 0.
    public uint State = state == 0 ? 1 : state;

    /// <summary>A random number of 32 bits.</summary>
    public uint Next()
    {
        var value = State;
        State = Step(value);
        return value;
    }

    /// <summary>A random number from 0 to below 1.</summary>
    public float Float() => ToFraction(Next());

    /// <summary>A random whole number from 0 to below the limit.</summary>
    public int Below(int limit) => (int)((Next() * (ulong)limit) >> 32);

    /// <summary>
    /// A random number from 0 to below 1 that is always the same for the same time. Something that moves by whole steps
    /// a frame can add it before rounding down, to keep its average speed.
    /// </summary>
    public static float AtMoment(float time) => ToFraction(Step(BitConverter.SingleToUInt32Bits(time)));

    public static float ToFraction(uint state) => (state >> 9) / 8388608f;

    public static uint Step(uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state;
    }

    /// <summary>Mixes the bits of a number, so that neighbouring numbers give very different results.</summary>
    public static uint Hash(uint value)
    {
        value = value ^ 61 ^ (value >> 16);
        value *= 9;
        value ^= value >> 4;
        value *= 0x27D4EB2D;
        return value ^ (value >> 15);
    }
}
