/*
 * Writes a kind of ground and its strength into the cells around a paint edit, row by row. Execute
 * sends the cells within DirtyRange to PaintWithFringe or PaintToOutline, as UseComplexEdging
 * tells. Both ask GetValueAt for a cell's depth and paint inner cells through SetCell, but
 * PaintToOutline also compares the neighbours' depths to find where the outline runs.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_Paint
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
        public NormalMasking NormalMask;
        public bool WorldSpaceNoise;
        public byte TypeId;
        public int Rotation;
        public RotationModes RotationMode;
        public bool UseComplexEdging;

        /// <summary>The least strength of the paint.</summary>
        public float MinimumBlend;
        public HexDirections.RangeIterator Iterator;

        public void Execute(int start, int count)
        {
            for (var row = Iterator.Min.Y + start; count > 0; row++, count--)
            {
                Iterator.SetIterator1(row);
                while (Iterator.Next2())
                {
                    if (!DirtyRange.Contains(Iterator.Current.PackedX, row))
                        continue;

                    if (UseComplexEdging)
                        PaintToOutline(Iterator.Current);
                    else
                        PaintWithFringe(Iterator.Current);
                }
            }
        }

        private readonly void PaintWithFringe(PointH cell)
        {
            var depth = GetValueAt(cell);
            if (depth <= 0)
                return;

            // Faint paint is lifted to the least strength. Depth may be above 1, hence the clamp
            // below: with a range of 10, a mask value of 0.55 gives depth 0.5 and a strength of
            // about 127.
            var strength = depth > MinimumBlend ? depth : MinimumBlend;
            SetCell(cell, (byte)Math.Clamp((int)(strength * 255), 0, 255));
        }

        private readonly void PaintToOutline(PointH cell)
        {
            float depth = GetValueAt(cell), nearest = 1;
            var around = new MeshApplier { HeightMap = HeightMap, Deformation = ToggleRange.Off, IgnoreTypeId = -1 };
            for (around.Begin(cell); around.d < PointH.Directions.Length; around.Next())
            {
                var next = GetValueAt(around.Nxt);
                // Only a neighbour on the other side of the outline counts. The two depths then
                // differ in sign, so the division below never meets zero.
                if (depth > 0 == next > 0)
                    continue;

                // Depth is taken to change evenly between the two cells. From depth 3 to -1 the
                // outline lies 3/4 of the way along; seen from the outer cell it is 1/4.
                var crossing = -depth / (next - depth);
                if (crossing < nearest)
                    nearest = crossing;
            }

            // An inner cell without an outer neighbour still has 1 here and gets 255. An outer
            // cell beside the paint keeps its type and takes only the strength.
            var strength = (byte)(Math.Clamp(nearest, 0, 1) * 255);
            if (depth > 0)
                SetCell(cell, strength);
            else if (nearest < 1)
                HeightMap.TypeCells[HeightMap.ToIndex(cell)].Intensity = strength;
        }

        private readonly void SetCell(PointH cell, byte strength)
        {
            ref var type = ref HeightMap.TypeCells[HeightMap.ToIndex(cell)];
            type.SetType(TypeId, strength);
            ApplyCellOrientation(cell.PackedX, cell.PackedY, ref type, Rotation, RotationMode);
        }

        /// <summary>How deep a cell lies inside the painted area: above 0 inside, -1 outside.</summary>
        private readonly float GetValueAt(PointH cell)
        {
            var scale = HeightMap.Scale.ToFloat();
            var place = cell.ToFloat2();
            var local = Axes.ToUnscaledLocal(place, scale);
            var distance2 = scale * scale * local.LengthSquared();
            if (distance2 >= MaxDistance * MaxDistance)
                return -1;

            var lerp = Range.ApplyDistance2(distance2);
            if (lerp <= 0)
                return -1;

            if (NoiseMask.Enabled)
            {
                var noise = (WorldSpaceNoise ? place : local) * (0.5f * scale);
                lerp = NoiseMask.Apply(lerp, noise.X, noise.Y, Seed);
            }

            if (HeightMask.Enabled)
                lerp = HeightMask.Apply(lerp, HeightMap.HeightCells[HeightMap.ToIndex(cell)].FloatHeight - Axes.Height);

            // The outline lies where the masks so far give one half. The slope mask comes after
            // this shift, so it can only lower the depth, and it ends the paint where it reaches 0
            // itself.
            lerp -= 0.5f;
            if (NormalMask.Enabled)
                lerp = MathF.Min(lerp, NormalMask.Apply(1, HeightMap.ComputeLocalNormalF(cell)));

            // NaN counts as outside as well. A range turns the share into a length: 0.2 over a
            // range of 10 gives 2.
            return !(lerp > 0) ? -1 : Range.Range.Enabled ? lerp * Range.Range.Amount : lerp;
        }
    }
}
