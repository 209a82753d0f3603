namespace Kelmora.Engine;

/// <summary>Three whole numbers: a position or a size.</summary>
public readonly record struct Int3(int X, int Y, int Z)
{
    public static implicit operator Vector3(Int3 v) => new(v.X, v.Y, v.Z);

    public override string ToString() => $"{X}, {Y}, {Z}";
}
