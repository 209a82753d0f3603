using System.Runtime.InteropServices;
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>Small terrains for tests.</summary>
internal static class Terrains
{
    public static HTerrainData Create(int width, int height, double scale = 2)
    {
        var terrain = new HTerrainData { Data = "" };
        terrain.Initialise(new Int2(width, height), XReal.Create(scale));
        return terrain;
    }

    /// <summary>Sets the raw height of every cell.</summary>
    public static void Shape(HTerrainSystem terrain, Func<PointH, int> height)
    {
        for (var i = 0; i < terrain.HeightMap.HeightCells.Length; i++)
            terrain.HeightMap.HeightCells[i].Height = (short)height(terrain.HeightMap.FromIndex(i));
    }

    /// <summary>Gives the cells random heights, kinds of ground and cliffs, which are the same for the same seed.</summary>
    public static void Scramble(HTerrainSystem terrain, int seed)
    {
        var random = new Random(seed);
        Shape(terrain, _ => random.Next(-200, 500));
        terrain.TypeData.RequireTypeId("Grass");
        terrain.TypeData.TerrainTypes[terrain.TypeData.RequireTypeId("Rock")].Type = TerrainType.Flags.Cliff;
        for (var i = 0; i < terrain.HeightMap.HeightCells.Length; i++)
        {
            ref var type = ref terrain.HeightMap.TypeCells[i];
            type.SetType((byte)random.Next(3), (byte)(random.Next(2) == 0 ? 255 : random.Next(255)));
            if (random.Next(4) == 0)
                type.SetRotation((byte)random.Next(256));

            if (random.Next(4) == 0)
            {
                ref var cliff = ref terrain.HeightMap.CliffCells[i];
                cliff.MaskTop = (PointH.Directions.Mask)random.Next(64);
                cliff.Offset = new Point2B((sbyte)random.Next(-1, 2), (sbyte)random.Next(-128, 128));
            }
        }
    }

    public static byte[] BytesOf<T>(NativeArray<T> cells) where T : unmanaged => MemoryMarshal.AsBytes(cells.AsSpan()).ToArray();
}
