namespace Kelmora.Mathematics;

/// <summary>Computes roots and angles of <see cref="XReal"/> with whole numbers only.</summary>
public static class XRealMath
{
    public static readonly XReal PI = new(205887);
    public static readonly XReal HalfPI = new(102943);
    public static readonly XReal TwoPIF = new(411774);
    public static readonly XReal PIOver180F = new(1143);
    public static readonly XReal NearZero = new(8);

    /// <summary>The sine of every whole degree from 0 to 90, times 65536.</summary>
    public static readonly int[] SIN_TABLE = CreateSineTable();

    // A quarter turn in radians, times 65536 * 16.
    private const int QuarterTurn = 1647096;

    public static XReal Abs(XReal F) => F < 0 ? -F : F;

    /// <summary>The nearest whole number, halves away from zero.</summary>
    public static int RoundToInt(XReal v) => v.RoundedToInt;

    public static XReal Sqrt(XReal f) => Sqrt(f, f.RawValue switch
    {
        <= 409600 => 8,
        <= 4096000 => 12,
        _ => 16,
    });

    /// <summary>The root by Newton's method.</summary>
    public static XReal Sqrt(XReal f, int NumberOfIterations)
    {
        if (f == XReal.Zero)
            return f;

        var root = (f + XReal.One) >> 1;
        for (var i = 0; i < NumberOfIterations; i++)
            root = (root + f / root) >> 1;

        return root;
    }

    /// <summary>The root of a whole number, rounded to the nearest.</summary>
    public static uint SqrtFastI(uint val)
    {
        if (val < 2)
            return val;

        uint root = 0;
        for (var bit = 1u << (BitOperations.Log2(val) & ~1); bit != 0; bit >>= 2)
        {
            if (val >= root + bit)
            {
                val -= root + bit;
                root += 2 * bit;
            }

            root >>= 1;
        }

        return val > root ? root + 1 : root;
    }

    /// <summary>The sine of an angle in radians, interpolated in sixteenths of a degree.</summary>
    public static XReal Sin(XReal i)
    {
        var angle = Math.Abs((int)i.RawValue);
        var quarter = 4 * angle / (int)TwoPIF.RawValue;
        var part = 16 * angle % QuarterTurn;
        if ((quarter & 1) != 0)
            part = QuarterTurn - part;

        var sixteenths = part * 180 / (int)PI.RawValue;
        var degree = sixteenths / 16;
        var value = SIN_TABLE[degree];
        value += (SIN_TABLE[degree + 1] - value) * (sixteenths % 16) / 16;

        return new XReal((i.RawValue < 0) != ((quarter & 2) != 0) ? -value : value);
    }

    public static XReal Cos(XReal i) => Sin(i + HalfPI);

    private static int[] CreateSineTable()
    {
        var table = new int[91];
        for (var degree = 0; degree <= 90; degree++)
            table[degree] = (int)Math.Round(Math.Sin(degree * Math.PI / 180) * XReal.rawIdentity);

        return table;
    }
}
