/*
 * Moves the height of cells around a mound toward a tilted plane, as a batch job over rows.
 * Execute walks the iterator through its rows and hands the cells within DirtyRange to Pull. Pull
 * turns the distance into a strength, lets noise and then the height mask change it, and blends
 * the cell's raw height by what is left.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Mound
{
    private struct Applier : IJobBatch
    {
        public HTerrainSystem.HeightData.Unsafe HeightMap;
        public RectInt DirtyRange;
        public int Seed;
        public float MaxDistance;
        public GroundAxes Axes;
        public RangeMasking Range;
        public HeightMasking HeightMask;
        public NoiseMasking NoiseMask;
        public bool WorldSpaceNoise;
        public HexDirections.RangeIterator Iterator;

        public void Execute(int start, int count)
        {
            for (var row = Iterator.Min.Y + start; count > 0; row++, count--)
            {
                Iterator.SetIterator1(row);
                while (Iterator.Next2())
                {
                    if (DirtyRange.Contains(Iterator.Current.PackedX, row))
                        Pull(Iterator.Current);
                }
            }
        }

        private readonly void Pull(PointH cell)
        {
            var scale = HeightMap.Scale.ToFloat();
            ref var height = ref HeightMap.HeightCells[HeightMap.ToIndex(cell)].Height;
            var place = cell.ToFloat2();
            var local = Axes.ToUnscaledLocal(place, scale);

            // The local place is in cells, so the squared scale brings it to land units, and no
            // root is needed.
            var distance2 = scale * scale * local.LengthSquared();
            if (distance2 >= MaxDistance * MaxDistance)
                return;

            var lerp = Range.ApplyDistance2(distance2);
            if (lerp <= 0)
                return;

            if (NoiseMask.Enabled)
            {
                var noise = (WorldSpaceNoise ? place : local) * (0.5f * scale);
                lerp = NoiseMask.Apply(lerp, noise.X, noise.Y, Seed);
            }

            if (HeightMask.Enabled)
                lerp = HeightMask.Apply(lerp, HeightMap.HeightCells[HeightMap.ToIndex(cell)].FloatHeight - Axes.Height);

            // The negation also leaves the cell alone when the strength is NaN.
            if (!(lerp > 0))
                return;

            // The plane is brought to raw units first, as the stored height is raw: 100 pulled
            // toward 200 at a sharpened strength of 0.25 gives 125.
            var target = Axes.GetPlaneHeight(local) * HTerrainSystem.HeightData.HeightScale;
            height = ToRaw(Range.ApplySharpness(lerp) * (target - height) + height);
        }
    }
}
