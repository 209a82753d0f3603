using System.Globalization;

namespace Kelmora.Mathematics;

/// <summary>
/// A number with 16 fraction bits whose arithmetic gives the same result on every machine, for geometry that must be
/// exact.
/// </summary>
public readonly partial record struct XReal(long RawValue) : IEqualityComparer<XReal>
{
    public const int SHIFT_AMOUNT = 16;
    public const int FractionalMask = 0xFFFF;
    public const int rawIdentity = 0x10000;

    public static readonly XReal Zero = new(0);
    public static readonly XReal Half = new(0x8000);
    public static readonly XReal One = new(rawIdentity);
    public static readonly XReal Two = new(2 * rawIdentity);

    /// <summary>A marker for "no number"; arithmetic treats it like any other.</summary>
    public static readonly XReal NaN = new(0xBADC0DE);
    public static readonly XReal MinValue = new(long.MinValue);
    public static readonly XReal MaxValue = new(long.MaxValue);
    public static readonly XReal Epsilon = new(1);

    /// <summary>The largest fraction.</summary>
    public static readonly XReal subOne = new(FractionalMask);

    public XReal Negative => -this;

    /// <summary>The number rounded down to a whole one.</summary>
    public int FloorToInt => new XReal(RawValue < 0 ? RawValue - subOne.RawValue : RawValue).ToInt();

    /// <summary>The nearest whole number; halves are rounded away from zero.</summary>
    public int RoundedToInt => RawValue >= 0
        ? (int)((RawValue + Half.RawValue) >> SHIFT_AMOUNT)
        : (int)-((Half.RawValue - RawValue) >> SHIFT_AMOUNT);

    /// <summary>The nearest representable number, ties to even.</summary>
    public static XReal Create(double DoubleValue) => new((long)Math.Round(DoubleValue * rawIdentity, MidpointRounding.ToEven));

    public static implicit operator XReal(int value) => new((long)value << SHIFT_AMOUNT);

    /// <summary>Rounds down to a whole number.</summary>
    public static explicit operator int(XReal value) => (int)(value.RawValue >> SHIFT_AMOUNT);

    public static XReal operator -(XReal a) => new(-a.RawValue);
    public static XReal operator +(XReal a, XReal b) => new(a.RawValue + b.RawValue);
    public static XReal operator -(XReal a, XReal b) => new(a.RawValue - b.RawValue);

    // The left side is split so that the product stays within 64 bits.
    public static XReal operator *(XReal a, XReal b) =>
        new(b.RawValue * (a.RawValue >> SHIFT_AMOUNT) + ((b.RawValue * (a.RawValue & FractionalMask)) >> SHIFT_AMOUNT));

    public static XReal operator *(XReal a, int by) => new(a.RawValue * by);
    public static XReal operator *(int by, XReal a) => new(a.RawValue * by);

    /// <summary>The quotient, truncated; 0 for a divisor of 0.</summary>
    public static XReal operator /(XReal a, XReal b) => new(Divide(a.RawValue << SHIFT_AMOUNT, b.RawValue));

    /// <inheritdoc cref="op_Division(XReal, XReal)"/>
    public static XReal operator /(XReal a, int by) => new(Divide(a.RawValue, by));

    public static XReal operator >>(XReal a, int by) => new(a.RawValue >> by);

    public static bool operator <(XReal a, XReal b) => a.RawValue < b.RawValue;
    public static bool operator >(XReal a, XReal b) => a.RawValue > b.RawValue;

    /// <summary>The whole part: truncated toward zero.</summary>
    public int ToInt() => RawValue >= 0 ? (int)(RawValue >> SHIFT_AMOUNT) : (int)-(-RawValue >> SHIFT_AMOUNT);

    public float ToFloat() => RawValue * (1f / rawIdentity);

    public double ToDouble() => RawValue * (1d / rawIdentity);

    public bool Equals(XReal a, XReal b) => a.RawValue == b.RawValue;

    public int GetHashCode(XReal value) => value.GetHashCode();

    public override int GetHashCode() => (int)RawValue ^ (int)(RawValue >> 32);

    public override string ToString() => ToString(CultureInfo.InvariantCulture);

    // The processor fails when it divides the smallest number by -1. Negating it gives the same number again.
    private static long Divide(long a, long b) => b switch
    {
        0 => 0,
        -1 => -a,
        _ => a / b,
    };
}
