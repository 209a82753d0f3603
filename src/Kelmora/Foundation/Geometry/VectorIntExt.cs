namespace Kelmora.Foundation;

public static class VectorIntExt
{
    /// <summary>The ground position.</summary>
    public static Int2 XZ(this Int3 vec) => new(vec.X, vec.Z);
}
