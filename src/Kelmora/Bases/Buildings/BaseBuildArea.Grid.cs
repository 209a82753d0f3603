using Kelmora.Foundation;

namespace Kelmora.Bases;

// The cells of the ground: each a unit wide, at whole local coordinates, in compact rows.
public sealed partial class BaseBuildArea
{
    private const int NoRow = -1000;

    // Rounding treats a number as whole when it lies beyond that by less than 1 minus this.
    private const float AlmostOne = 0.99999994f;

    private Cell[] _cells = [];
    private Row[] _rows = [];

    /// <summary>The number of buildings that cover a cell; negative outside the ground.</summary>
    public record struct Cell(sbyte State)
    {
        public static Cell Empty => default;
        public static Cell Invalid => new(-1);

        public readonly bool IsEmpty => State == 0;
        public readonly bool IsOccupied => State > 0;
        public readonly bool IsValid => State >= 0;

        public override readonly string ToString() => !IsValid ? "!Valid" : IsEmpty ? "Empty" : "Occupied";
    }

    /// <param name="StartI">The index of the row's first cell in the list of all cells; -1 for a row without any.</param>
    public readonly record struct Row(int StartX, int StartI, int Count)
    {
        public int EndX => StartX + Count;
    }

    public ReadOnlySpan<Cell> Cells => _cells;
    public ReadOnlySpan<Row> Rows => _rows;

    /// <summary>The y of the first row.</summary>
    public int RowStartY { get; private set; } = NoRow;

    public Cell FindCell(int x, int y) => FindIndex(x, y) is >= 0 and var index ? _cells[index] : Cell.Invalid;

    public int GetRowI(int y) => y - RowStartY;

    public static Vector3 GridToLocal(Int2 cell) => new(cell.X, 0, cell.Y);
    public static Int2 LocalToGrid(Vector2 local) => new(Nearest(local.X), Nearest(local.Y));
    public static Int2 LocalToGrid(Vector3 local) => LocalToGrid(local.XZ());

    /// <summary>The cells whose middle lies in a rectangle.</summary>
    public static RectInt LocalToGrid(Rect local) =>
        FromBounds(Ceiling(local.XMin), Ceiling(local.YMin), Floor(local.XMax) + 1, Floor(local.YMax) + 1);

    /// <summary>The direction, x and z, that a quarter turn looks in.</summary>
    public static Vector2 GetForward(int rotation) => (rotation & 3) switch
    {
        0 => new(0, 1),
        1 => new(1, 0),
        2 => new(0, -1),
        _ => new(-1, 0),
    };

    public static int GetOrientation(Vector2 forward) => MathF.Abs(forward.X) > MathF.Abs(forward.Y)
        ? forward.X < 0 ? 3 : 1
        : forward.Y < 0 ? 2 : 0;

    /// <summary>Returns the cell of the kind's own footprint that lies under a cell of the turned footprint.</summary>
    public static Int2 ApplyRotation(Int2 cell, Int2 size, int orientation) => (orientation & 3) switch
    {
        0 => cell,
        1 => new(size.Y - cell.Y - 1, cell.X),
        2 => new(size.X - cell.X - 1, size.Y - cell.Y - 1),
        _ => new(cell.Y, size.X - cell.X - 1),
    };

    private static int Ceiling(float value) => (int)(value >= 0 ? value + AlmostOne : value);
    private static int Floor(float value) => (int)(value >= 0 ? value : value - AlmostOne);
    private static int Nearest(float value) => (int)(value >= 0 ? value + 0.5f : value - 0.5f);

    private static RectInt FromBounds(int xMin, int yMin, int xMax, int yMax) => new(xMin, yMin, xMax - xMin, yMax - yMin);

    private int FindIndex(int x, int y)
    {
        var index = GetRowI(y);
        if (index < 0 || index >= _rows.Length)
            return -1;
        var row = _rows[index];
        return x >= row.StartX && x < row.EndX ? row.StartI + x - row.StartX : -1;
    }

    /// <summary>Finds the cells inside the outline. Gaps within a row become cells that can't be built on.</summary>
    private void Rasterise()
    {
        var grid = LocalToGrid(GetBounds_Local());
        var cells = new List<Cell>();
        var rows = new List<Row>();
        var crossings = new List<float>();
        for (var y = grid.YMin; y < grid.YMax; y++)
        {
            crossings.Clear();
            GetIntersectionsY_Local(y, crossings);
            var row = new Row(0, -1, 0);
            var passed = 0;
            for (var x = grid.XMin; x < grid.XMax; x++)
            {
                while (passed < crossings.Count && crossings[passed] < x)
                    passed++;
                if (passed % 2 == 0)
                    continue;
                if (row.StartI < 0)
                    row = new Row(x, cells.Count, 0);
                if (RowStartY == NoRow)
                    RowStartY = y;
                while (cells.Count - row.StartI < x - row.StartX)
                    cells.Add(Cell.Invalid);
                cells.Add(Cell.Empty);
                row = row with { Count = x - row.StartX + 1 };
            }
            if (RowStartY != NoRow)
                rows.Add(row);
        }
        _cells = cells.ToArray();
        _rows = rows.ToArray();
    }
}
