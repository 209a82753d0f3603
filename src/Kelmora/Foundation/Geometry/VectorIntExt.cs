namespace Kelmora.Foundation;

public static class VectorIntExt
{
    /// <summary>The position on the ground plane (x, z).</summary>
    public static Int2 XZ(this Int3 vec) => new(vec.X, vec.Z);
}
