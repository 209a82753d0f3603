namespace Kelmora.Foundation;

/// <summary>
/// Stores counters as small floating-point codes: exact for small numbers, rounded down for larger ones. Writing
/// doesn't change the caller's variable.
/// </summary>
public static partial class SerializableExt
{
    private const int Exp1Mantissa = 4;
    private const int Exp2Mantissa = 10;

    /// <summary>Stores the value in one byte: exact up to 31, then with five significant bits, up to 507904.</summary>
    public static void SerializeExp1B<T>(this T serializer, ref uint value) where T : ISerializer
    {
        if (serializer.IsWriting)
            serializer.SerializeInline(UIntToExp1(value));
        else
            value = Exp1ToUInt(serializer.SerializeInline((byte)0));
    }

    public static void SerializeExp1B<T>(this T serializer, ref int value) where T : ISerializer
    {
        var bits = (uint)value;
        serializer.SerializeExp1B(ref bits);
        value = (int)bits;
    }

    /// <summary>Stores the value in two bytes: exact up to 2047, then with eleven significant bits.</summary>
    public static void SerializeExp2B<T>(this T serializer, ref uint value) where T : ISerializer
    {
        if (serializer.IsWriting)
            serializer.SerializeInline(UIntToExp2(value));
        else
            value = Exp2ToUInt(serializer.SerializeInline((ushort)0));
    }

    public static void SerializeExp2B<T>(this T serializer, ref int value) where T : ISerializer
    {
        var bits = (uint)value;
        serializer.SerializeExp2B(ref bits);
        value = (int)bits;
    }

    public static void SerializeExp2B<T>(this T serializer, ref long value) where T : ISerializer
    {
        if (serializer.IsWriting)
            serializer.SerializeInline(ULongToExp2((ulong)value));
        else
            value = (long)Exp2ToULong(serializer.SerializeInline((ushort)0));
    }

    public static byte UIntToExp1(uint value)
    {
        var code = ToExp(value, Exp1Mantissa);
        return code > byte.MaxValue ? byte.MaxValue : (byte)code;
    }

    public static uint Exp1ToUInt(byte code) => (uint)FromExp(code, Exp1Mantissa);

    public static ushort UIntToExp2(uint value) => ULongToExp2(value);
    public static uint Exp2ToUInt(ushort code) => (uint)FromExp(code, Exp2Mantissa);

    public static ushort ULongToExp2(ulong value) => (ushort)ToExp(value, Exp2Mantissa);
    public static ulong Exp2ToULong(ushort code) => FromExp(code, Exp2Mantissa);

    public static int lzcnt(ulong value) => BitOperations.LeadingZeroCount(value);

    // With an exponent of 0, the code is the number itself. Otherwise the highest bit is always 1 and isn't stored.
    private static int ToExp(ulong value, int mantissa)
    {
        var exponent = Math.Max(0, BitOperations.Log2(value) - mantissa + 1);
        var digits = (value >> Math.Max(exponent - 1, 0)) & ((1ul << mantissa) - 1);
        return (exponent << mantissa) | (int)digits;
    }

    private static ulong FromExp(int code, int mantissa)
    {
        var exponent = code >> mantissa;
        var implied = 1ul << mantissa;
        var digits = (ulong)code & (implied - 1);
        return exponent == 0 ? digits : (digits | implied) << (exponent - 1);
    }
}
