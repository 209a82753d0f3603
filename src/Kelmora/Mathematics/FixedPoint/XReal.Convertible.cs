namespace Kelmora.Mathematics;

/// <summary>
/// The framework's general conversions. Whole numbers are truncated toward zero, then cut to the target's width.
/// </summary>
public readonly partial record struct XReal : IConvertible
{
    public TypeCode GetTypeCode() => TypeCode.Object;

    /// <summary>
    /// Tests the raw value, so 0.5 is true although ToInt gives 0 for it.
    /// </summary>
    public bool ToBoolean(IFormatProvider? provider) => RawValue != 0;
    public char ToChar(IFormatProvider? provider) => (char)ToInt();
    public sbyte ToSByte(IFormatProvider? provider) => (sbyte)ToInt();
    public byte ToByte(IFormatProvider? provider) => (byte)ToInt();
    public short ToInt16(IFormatProvider? provider) => (short)ToInt();
    public ushort ToUInt16(IFormatProvider? provider) => (ushort)ToInt();
    public int ToInt32(IFormatProvider? provider) => ToInt();
    public uint ToUInt32(IFormatProvider? provider) => (uint)ToInt();
    public long ToInt64(IFormatProvider? provider) => ToInt();
    public ulong ToUInt64(IFormatProvider? provider) => (ulong)ToInt();
    public float ToSingle(IFormatProvider? provider) => ToFloat();
    public double ToDouble(IFormatProvider? provider) => ToDouble();
    public decimal ToDecimal(IFormatProvider? provider) => (decimal)ToDouble();
    /// <summary>
    /// The parameterless ToString also ends here, passing the invariant culture.
    /// </summary>
    public string ToString(IFormatProvider? provider) => ToDouble().ToString(provider);

    public DateTime ToDateTime(IFormatProvider? provider) => throw new InvalidCastException();

    /// <summary>
    /// Succeeds only for XReal itself, returned boxed; even int or string throws here, although
    /// they have methods of their own.
    /// </summary>
    public object ToType(Type conversionType, IFormatProvider? provider) =>
        conversionType == typeof(XReal) ? this : throw new InvalidCastException();
}
