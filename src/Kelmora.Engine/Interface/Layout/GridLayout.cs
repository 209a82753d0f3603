/*
 * Measure turns the number of children that take part into a wish, and Arrange places the same
 * children in cells. Layouts runs both for the width before the height, because the number of rows
 * depends on how many columns fit the settled width.
 */
namespace Kelmora.Engine.Interface;

/// <summary>Arranges the objects below it in rows of cells of equal size, from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Authored]
    public Vector2 CellSize { get; set => Change(ref field, value); } = new(100, 100);

    /// <summary>The number of cells in a row; 0 for as many as fit.</summary>
    [Authored]
    public int Columns { get; set => Change(ref field, value); }

    protected internal override void Measure(int axis)
    {
        var count = Count();
        // The width is final before heights are measured.
        var columns = axis == 0 ? (Columns > 0 ? Columns : count) : ColumnsWithin(RectTransform.SettledRect.Width);
        var cells = axis == 0 ? Math.Min(columns, count) : (count + columns - 1) / columns;
        var size = Length(cells, axis) + Padding.Along(axis);
        // With automatic columns the minimum width is a single cell, so a layout above can narrow
        // the grid, which then wraps into more rows.
        SetWish(axis, new(axis == 0 && Columns == 0 ? Length(Math.Min(count, 1), axis) + Padding.Along(axis) : size, size));
    }

    protected internal override void Arrange(int axis)
    {
        var rect = RectTransform.SettledRect;
        var columns = ColumnsWithin(rect.Width);
        var count = Count();
        var cells = axis == 0 ? Math.Min(columns, count) : (count + columns - 1) / columns;
        // Alignment moves the block of cells as a whole, so a partly filled last row still begins
        // at the first column.
        var start = Padding.Start(axis) + (rect.Size[axis] - Padding.Along(axis) - Length(cells, axis)) * Alignment[axis];
        var index = 0;
        foreach (var child in Transform)
        {
            if (!TakesPart(child, out var cell))
                continue;
            var place = axis == 0 ? index % columns : index / columns;
            Place(cell, axis, start + place * (CellSize[axis] + Spacing[axis]), CellSize[axis]);
            index++;
        }
    }

    /// <summary>
    /// The last column has no spacing after it, so one is added: width 320 without padding, cells
    /// of 100 and spacing 10 give 330.01 / 110, so 3 columns.
    /// </summary>
    private int ColumnsWithin(float width) => Columns > 0
        ? Columns
        : Math.Max(1, (int)((width - Padding.Horizontal + Spacing.X + 0.01f) / MathF.Max(CellSize.X + Spacing.X, 0.01f)));

    private float Length(int cells, int axis) => cells == 0 ? 0 : cells * CellSize[axis] + (cells - 1) * Spacing[axis];

    private int Count()
    {
        var count = 0;
        foreach (var child in Transform)
            if (TakesPart(child, out _))
                count++;
        return count;
    }
}
