namespace Kelmora.Terrain;

public static partial class HTerrainMaps
{
    /// <summary>How a kind of ground is painted.</summary>
    public record struct LayerData(
        ushort Id, byte Rotation, byte FringeMin, byte FringeMax, HTerrainLayer.AlignmentModes Alignment);
}
