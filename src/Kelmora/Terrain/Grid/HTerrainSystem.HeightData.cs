using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    /// <summary>The shape and the ground of all cells. Copies share the cells.</summary>
    public partial struct HeightData : IDisposable
    {
        /// <summary>How many steps of the stored heights make a metre.</summary>
        public const int HeightScale = 32;

        public HexGrid Grid;
        public NativeArray<HeightCell> HeightCells;
        public NativeArray<CliffCell> CliffCells;
        public NativeArray<TypeCell> TypeCells;

        public readonly Int2 Size => Grid.Size;
        public readonly XReal Scale => Grid.Scale;
        public readonly int Width => Grid.Size.X;
        public readonly int Height => Grid.Size.Y;
        public readonly bool IsCreated => HeightCells.IsCreated;

        /// <summary>Allocates the cells, unless there is the right number of them already.</summary>
        public void Allocate(Int2 size, XReal scale)
        {
            Grid = new HexGrid(size, scale);
            HeightCells.RequireAllocate(Grid.CellCount);
            CliffCells.RequireAllocate(Grid.CellCount);
            TypeCells.RequireAllocate(Grid.CellCount);
        }

        public void Dispose()
        {
            TypeCells.Dispose();
            CliffCells.Dispose();
            HeightCells.Dispose();
            Grid = Grid with { Size = default };
        }

        public readonly int ToIndex(PointH point) => Grid.ToIndex(point);
        public readonly PointH FromIndex(int index) => Grid.FromIndex(index);
        public readonly PointH ClampPoint(PointH point) => Grid.ClampPoint(point);
        public readonly PointH WorldToCell(XVector2 position) => Grid.WorldToCell(position);
        public readonly XVector3 CellToWorld(PointH point) => Grid.CellToWorld(point);
        public readonly XVector3 CellToWorld(int x, int y) => Grid.CellToWorld(new PointH(x, y));
        public readonly XVector3 CellToWorld(int index) => Grid.CellToWorld(Grid.FromIndex(index));

        /// <summary>The height at the centre of a cell.</summary>
        public readonly XReal GetHeightAt(PointH point) => (XReal)HeightCells[ToIndex(point)].Height / HeightScale;

        /// <inheritdoc cref="GetTerrainHeightAt"/>
        public readonly XReal GetHeightAt(XVector2 position) => GetTerrainHeightAt(position);

        /// <summary>The height of the ground at a position, between the three nearest centres.</summary>
        public readonly XReal GetTerrainHeightAt(XVector2 position)
        {
            HexHelper.GetBarycentricCoordsClamped(position / Scale, Size, out var px, out var py, out var pz, out var weights);
            var height = weights.X * HeightCells[ToIndex(px)].Height
                + weights.Y * HeightCells[ToIndex(py)].Height
                + weights.Z * HeightCells[ToIndex(pz)].Height;
            return height / HeightScale;
        }

        /// <summary>The direction in which the ground faces at a cell.</summary>
        public readonly Vector3 ComputeLocalNormalF(PointH point) => ((Unsafe)this).ComputeLocalNormalF(point);

        /// <summary>How far a cliff moves the cell's vertex, in cell units.</summary>
        public readonly Vector2 GetLateralOffsetF(PointH point) => CliffCells[ToIndex(point)].OffsetF;
    }
}
