namespace Kelmora.Mathematics;

/// <summary>An exact place on the ground plane, in cell units.</summary>
public readonly record struct XVector2(XReal X, XReal Y)
{
    public static readonly XVector2 Zero = default;
    public static readonly XVector2 One = new(XReal.One, XReal.One);
    public static readonly XVector2 NaN = new(XReal.NaN, XReal.NaN);

    public Int2 FloorToInt => new(X.FloorToInt, Y.FloorToInt);

    /// <summary>Both parts rounded to the nearest whole number, halves away from zero.</summary>
    public Int2 RoundToInt => new(X.RoundedToInt, Y.RoundedToInt);

    public static XVector2 operator *(XVector2 v, XReal s) => new(v.X * s, v.Y * s);
    public static XVector2 operator /(XVector2 v, XReal s) => new(v.X / s, v.Y / s);

    public override int GetHashCode() => X.GetHashCode() + 51 * Y.GetHashCode();

    public override string ToString() => $"{X}, {Y}";
}
