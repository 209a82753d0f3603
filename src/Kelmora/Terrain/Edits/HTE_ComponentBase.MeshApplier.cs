using Kelmora.Mathematics;
using HeightData = Kelmora.Terrain.HTerrainSystem.HeightData;

namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>
    /// Finishes the border of a stamped shape, cell by cell: paint ends where the outline runs between two cells, and with
    /// a deformation the outline becomes a cliff. For each cell inside the shape: <see cref="Begin"/>, then, while
    /// <see cref="d"/> is below 6, <see cref="ApplyHeight"/> and <see cref="Next"/>, then <see cref="End"/>.
    /// </summary>
    public struct MeshApplier
    {
        // All pushes on one corner are averaged, with these weights.
        private const float NeighbourWeight = 2;
        private const float CentreWeight = 12;
        private const float ShortestDirection = 0.0001f;

        /// <summary>Cells outside are never written.</summary>
        public RectInt DirtyRange;
        public HeightData.Unsafe HeightMap;
        public HeightMasking HeightMask;

        /// <summary>The strength of the cliffs.</summary>
        public ToggleRange Deformation;

        /// <summary>How far a wall leans.</summary>
        public float DeformationSpread;

        /// <summary>The cell that is being finished.</summary>
        public PointH Pnt;

        /// <summary>The present neighbour of that cell.</summary>
        public PointH Nxt;

        /// <summary>Neighbours of this kind count as inside; below 0 none do.</summary>
        public int IgnoreTypeId;

        /// <summary>The direction of the present neighbour; 6 when all have had their turn.</summary>
        public int d;

        public int hI;

        // How near the outline comes to the cell, the sum of the ways to it, and their number.
        private float _overlap;
        private Vector2 _offset;
        private float _offsetC;
        private HeightData.CliffCell _ccell;

        public void Begin(PointH cell)
        {
            Pnt = cell;
            d = -1;
            _overlap = 2;
            hI = HeightMap.ToIndex(cell);
            _ccell = HeightMap.CliffCells[hI];
            if (Deformation.Enabled)
            {
                _ccell.MaskTop = _ccell.Mask = 0;
                _offset = default;
                _offsetC = 0;
            }

            Next();
        }

        public bool Next()
        {
            while (++d < PointH.Directions.Length)
            {
                Nxt = Pnt + PointH.Directions.Points[d];
                if (HeightMap.IsInBounds(Nxt)
                    && (IgnoreTypeId < 0 || HeightMap.TypeCells[HeightMap.ToIndex(Nxt)].Id != IgnoreTypeId))
                    return true;
            }

            d = PointH.Directions.Length;
            return false;
        }

        /// <summary>Ends the shape earlier where the neighbour lies outside the height mask.</summary>
        /// <param name="length">The part of the way to the neighbour that lies in the shape.</param>
        /// <param name="height">The height of the shape at the neighbour.</param>
        /// <param name="centre">The result of the mask for the cell itself, not clamped.</param>
        public readonly float ApplyHeightMask(float length, float height, float centre)
        {
            if (!HeightMask.Enabled)
                return length;

            var shape = MathF.Round(height * HeightData.HeightScale) / HeightData.HeightScale;
            var open = HeightMask.ComputeUnclampedLerp(HeightMap.HeightCells[HeightMap.ToIndex(Nxt)].FloatHeight - shape);
            if (!(open < 0))
                return length;

            var crossing = centre / (centre - open);
            return crossing < length ? crossing : length;
        }

        /// <param name="length">The part of the way to the neighbour that lies in the shape; 1 when no border is crossed.</param>
        /// <param name="edgeDP">How squarely the way meets the border, 0 to 1.</param>
        public void ApplyHeight(float length, float edgeDP)
        {
            if (length >= 1)
                return;

            length = MathF.Max(length, 0);
            if (!DirtyRange.Contains(Nxt.PackedX, Nxt.PackedY))
                return;

            var reach = length * edgeDP;
            _overlap = MathF.Min(_overlap, reach);
            var next = HeightMap.ToIndex(Nxt);
            ref var cliff = ref HeightMap.CliffCells[next];
            if (Deformation.Enabled)
            {
                var way = PointH.Directions.Points[d].ToFloat2();
                var strength = Deformation.Amount;
                cliff.Mask |= (PointH.Directions.Mask)(1 << ((d + 3) % 6));
                ApplyCliffOffset(ref cliff, way * ((reach - 1) * strength * GetLean(edgeDP)), NeighbourWeight * strength);
                _offset += way * reach;
                _ccell.MaskTop |= (PointH.Directions.Mask)(1 << d);
                _offsetC++;
            }
            else if (cliff.Mask != 0)
            {
                return;
            }

            HeightMap.TypeCells[next].Intensity = ToByte((int)((1 - length) * 2 * 255 * edgeDP));
        }

        public void End()
        {
            float share = 1;
            if (Deformation.Enabled)
            {
                var strength = Deformation.Amount;
                share -= strength;
                _ccell.Mask |= _ccell.MaskTop;
                if (_offsetC > 0)
                {
                    _ccell.Offset = Point2B.Zero;
                    _ccell.OffsetC = 0;
                    var push = _offset / _offsetC;
                    var length = push.Length();
                    ApplyCliffOffset(
                        ref _ccell, length < ShortestDirection ? default : push * (strength * GetLean(length)), CentreWeight * strength);
                }

                HeightMap.CliffCells[hI] = _ccell;
            }

            ref var intensity = ref HeightMap.TypeCells[hI].Intensity;
            intensity = ToByte((int)(share * (_overlap * 255 * 2 - intensity) + intensity + 0.5f));
        }

        // The pushes of opposite borders cancel out, and leave no direction to divide by.
        private readonly float GetLean(float length) =>
            DeformationSpread == 0 ? 1 : length < ShortestDirection ? 0 : 1 - DeformationSpread / length;

        /// <summary>Blends a push, in cells, into the offset that the cell has already.</summary>
        private static void ApplyCliffOffset(ref HeightData.CliffCell cell, Vector2 push, float weight)
        {
            var sum = cell.OffsetC + weight;
            if (sum <= 0)
                return;

            cell.Offset = Point2B.FromFloat(push * (weight * 127 / sum) + (Vector2)cell.Offset * (cell.OffsetC / sum));
            cell.OffsetC = (byte)MathF.Min(sum, 255);
        }

        private static byte ToByte(int value) => (byte)Math.Clamp(value, 0, 255);
    }
}
