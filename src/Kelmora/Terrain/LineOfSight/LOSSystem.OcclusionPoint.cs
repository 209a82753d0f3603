namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>A cell of some viewer's horizon, packed: column, row, and two bits to spare.</summary>
    public readonly record struct OcclusionPoint(uint Packed)
    {
        private const int Bits = 15;
        private const uint Mask = (1 << Bits) - 1;

        public OcclusionPoint(Int2 point, uint mode) : this((uint)point.X & Mask | ((uint)point.Y & Mask) << Bits | mode << 2 * Bits) { }

        public Int2 GetPoint() => new((int)(Packed & Mask), (int)(Packed >> Bits & Mask));

        public override string ToString() => $"int2({Packed & Mask}, {Packed >> Bits & Mask})";
    }

    /// <summary>The range of points that belong to a viewer.</summary>
    public readonly record struct ArrayRange(ushort Offset, ushort Length);
}
