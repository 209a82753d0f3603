/*
 * Gives jobs the grid and cell arrays of a HeightData in one plain struct, made by implicit
 * conversion. Index and bounds questions go to the grid, and ComputeLocalNormalF derives the slope
 * of the ground from the heights around a cell.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    public partial struct HeightData
    {
        /// <summary>The cells as worker jobs use them.</summary>
        public struct Unsafe
        {
            public const float TriAspect = HTerrainSystem.TriAspect;

            /// <summary>
            /// One index from the grid is valid for all three arrays.
            /// </summary>
            public HexGrid Grid;
            public NativeArray<HeightCell> HeightCells;
            public NativeArray<CliffCell> CliffCells;
            public NativeArray<TypeCell> TypeCells;

            public readonly Int2 Size => Grid.Size;
            public readonly XReal Scale => Grid.Scale;
            public readonly int Width => Grid.Size.X;

            /// <summary>
            /// The arrays are handed over, not their cells, so what a job writes here lands in the
            /// terrain itself.
            /// </summary>
            public static implicit operator Unsafe(HeightData data) => new()
            {
                Grid = data.Grid,
                HeightCells = data.HeightCells,
                CliffCells = data.CliffCells,
                TypeCells = data.TypeCells,
            };

            public readonly int ToIndex(PointH point) => Grid.ToIndex(point);
            public readonly int ToIndex(int x, int y) => Grid.ToIndex(x, y);
            public readonly PointH FromIndex(int index) => Grid.FromIndex(index);
            public readonly PointH ClampPoint(PointH point) => Grid.ClampPoint(point);
            public readonly bool IsInBounds(PointH point) => Grid.IsInBounds(point);
            public readonly PointH WorldToCell(XVector2 position) => Grid.WorldToCell(position);

            /// <inheritdoc cref="HeightData.ComputeLocalNormalF"/>
            public readonly Vector3 ComputeLocalNormalF(PointH point)
            {
                // Three directions are enough, because each is measured from the neighbour behind
                // to the one ahead. At the edge of the terrain, clamping puts the cell itself in
                // place of a missing neighbour.
                var gradient = default(Int2);
                for (var i = 0; i < 3; i++)
                {
                    var way = PointH.Directions.Points[i];
                    var fall = HeightCells[ToIndex(ClampPoint(point - way))].Height
                        - HeightCells[ToIndex(ClampPoint(point + way))].Height;
                    // A fall is positive where the ground drops along the way, so the normal leans
                    // downhill.
                    gradient += GetAxis(way) * fall;
                }

                // Each fall spans two cells, and the three axes together count a slope one and a
                // half times, hence the 3 in ToNormal. If the ground drops by 1 raw unit per
                // column, the falls are 2, 1 and -1, the gradient is (6, 0) and X becomes 3. Flat
                // ground gives a normal straight up.
                return Vector3.Normalize(ToNormal(gradient, Scale));
            }

            /// <summary>What a fall along a way to a neighbour adds to the gradient, in half columns and rows.</summary>
            internal static Int2 GetAxis(PointH way) => new(2 * way.PackedX + (way.PackedY & 1), way.PackedY);

            /// <summary>The normal, at any length, of a gradient summed over three axes.</summary>
            internal static Vector3 ToNormal(Int2 gradient, XReal scale) =>
                new(0.5f * gradient.X, 3 * HeightScale * scale.ToFloat(), TriAspect * gradient.Y);
        }
    }
}
