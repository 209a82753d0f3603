namespace Kelmora.Mathematics;

/// <summary>An exact place in space, or the weights of a triangle's corners.</summary>
public readonly record struct XVector3(XReal X, XReal Y, XReal Z)
{
    public static readonly XVector3 Zero = default;
    public static readonly XVector3 One = new(XReal.One, XReal.One, XReal.One);

    /// <summary>The place on the ground plane.</summary>
    public XVector2 XZ() => new(X, Z);

    public override int GetHashCode() => X.GetHashCode() + 51 * Y.GetHashCode() + 151 * Z.GetHashCode();

    public override string ToString() => $"{X}, {Y}, {Z}";
}
