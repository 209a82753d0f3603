using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>
/// The height picture. Red and green hold the cliff offset in their low and the normal in their high four bits, blue the
/// height, alpha how much of the sky is open.
/// </summary>
public static partial class HTerrainMaps
{
    /// <summary>Writes the heights, and everything else as plain open ground.</summary>
    public struct FillHeightMapJob : IJobBatch
    {
        public NativeArray<Color32> Hpixels;
        public NativeArray<HTerrainSystem.HeightData.HeightCell> HeightCells;
        public float Bias;
        public float Scale;

        /// <summary>Sets the range of heights, in metres, that the picture can hold.</summary>
        public void SetFromMinRange(float min, float range)
        {
            range *= HTerrainSystem.HeightData.HeightScale;
            Scale = range >= 0.01f ? 255 / range : 25500;
            Bias = Scale * min * -HTerrainSystem.HeightData.HeightScale + 0.5f;
        }

        public readonly void Execute(int start, int count) => FillHeightmap(this, start, count);
    }

    /// <summary>Adds normals and cliff offsets, row by row.</summary>
    public struct FillNormalsJob : IJobBatch
    {
        public NativeArray<Color32> Hpixels;
        public HTerrainSystem.HeightData Heightmap;

        public readonly void Execute(int start, int count) => FillNormals(this, start, count);
    }

    public static void FillHeightmap(in FillHeightMapJob job, int start, int count)
    {
        var heights = job.HeightCells.AsSpan(start, count);
        var pixels = job.Hpixels.AsSpan(start, count);
        for (var i = 0; i < heights.Length; i++)
            pixels[i] = new Color32(0, 0, (byte)Math.Clamp(Truncate(heights[i].Height * job.Scale + job.Bias), 0, 255));
    }

    public static void FillNormals(in FillNormalsJob job, int startRow, int rowCount)
    {
        var map = job.Heightmap;
        var end = (startRow + rowCount) * map.Width;
        for (var index = startRow * map.Width; index < end; index++)
        {
            var normal = GetNormalBetweenCliffs(map, index);
            var size = Vector3.Abs(normal);
            var length = size.X + size.Y + size.Z;
            var offset = map.CliffCells[index].OffsetF;

            ref var pixel = ref job.Hpixels[index];
            pixel = pixel with
            {
                R = (byte)(PackOffset(offset.X) | PackNormal((normal.X + normal.Z) / length, Mathf2.SeededRandomUF(index))),
                G = (byte)(PackOffset(offset.Y) | PackNormal((normal.X - normal.Z) / length, Mathf2.SeededRandomUF(index * 53))),
            };
        }
    }

    /// <summary>The normal of a cell. Neighbours beyond a cliff do not count.</summary>
    private static Vector3 GetNormalBetweenCliffs(in HTerrainSystem.HeightData map, int index)
    {
        var cell = map.FromIndex(index);
        var cliffs = (int)map.CliffCells[index].Mask;
        int height = map.HeightCells[index].Height;
        var gradient = default(Int2);
        for (var i = 0; i < 3; i++)
        {
            var way = PointH.Directions.Points[i];
            int fall = 0, sides = 0;
            if ((cliffs & (1 << i)) == 0)
            {
                fall += height - map.HeightCells[map.ToIndex(map.ClampPoint(cell + way))].Height;
                sides++;
            }

            if ((cliffs & (1 << (i + 3))) == 0)
            {
                fall += map.HeightCells[map.ToIndex(map.ClampPoint(cell - way))].Height - height;
                sides++;
            }

            // Where a cliff cuts off one side, the slope of the other counts twice.
            gradient += HTerrainSystem.HeightData.Unsafe.GetAxis(way) * (fall * (3 - sides));
        }

        return HTerrainSystem.HeightData.Unsafe.ToNormal(gradient, map.Scale);
    }

    private static int PackOffset(float offset) => PackFloatS(offset, 4, 0, 0.5f);

    private static int PackNormal(float part, float dither) => PackFloatS(part * 1.5f, 4, 4, dither);
}
