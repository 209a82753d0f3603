using Kelmora.Foundation;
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
        public Vector3 Position;

        /// <summary>The edit's own axes, with its scale.</summary>
        public Vector3 Right;
        public Vector3 Forward;
        public RangeMasking Range;
        public HeightMasking HeightMask;
        public NoiseMasking NoiseMask;
        public bool WorldSpaceNoise;
        public HexDirections.RangeIterator Iterator;

        public void Execute(int start, int count)
        {
            for (int row = Iterator.Min.Y + start; count > 0; row++, count--)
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
            float scale = HeightMap.Scale.ToFloat();
            ref short height = ref HeightMap.HeightCells[HeightMap.ToIndex(cell)].Height;
            var place = cell.ToFloat2();
            var away = place - Position.XZ() / scale;
            Vector2 right = Right.XZ(), forward = Forward.XZ();
            var local = new Vector2(Vector2.Dot(away, right) / right.LengthSquared(), Vector2.Dot(away, forward) / forward.LengthSquared());

            float distance2 = scale * scale * local.LengthSquared();
            if (distance2 >= MaxDistance * MaxDistance)
                return;

            float lerp = Range.ApplyDistance2(distance2);
            if (lerp <= 0)
                return;

            if (NoiseMask.Enabled)
            {
                var noise = (WorldSpaceNoise ? place : local) * (0.5f * scale);
                lerp = NoiseMask.Apply(lerp, noise.X, noise.Y, Seed);
            }

            if (HeightMask.Enabled)
                lerp = HeightMask.Apply(lerp, HeightMap.HeightCells[HeightMap.ToIndex(cell)].FloatHeight - Position.Y);

            if (!(lerp > 0))
                return;

            float target = (Position.Y + local.X * Right.Y + local.Y * Forward.Y) * HTerrainSystem.HeightData.HeightScale;
            height = ToRaw(Range.ApplySharpness(lerp) * (target - height) + height);
        }
    }
}
