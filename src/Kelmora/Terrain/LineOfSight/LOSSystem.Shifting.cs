using Kelmora.Mathematics;

namespace Kelmora.Terrain;

// Changes to the map as a whole: revealing it, and moving it over the land.
public partial class LOSSystem
{
    public void RevealMap(int contextId)
    {
        if (!TryGetContext(contextId, out var context))
            return;
        CompleteUpdate();
        foreach (ref var cell in context.Map.AsSpan())
            cell.Discovered = 255;
        context.MapDataVersion[0]++;
        context.AgentDataVersion++;
    }

    /// <summary>Moves the map's origin. What the map knows of the land moves the other way.</summary>
    /// <param name="offset">In cells.</param>
    public void OffsetMap(Int2 offset)
    {
        CompleteUpdate();
        WorldOffsetG += offset * Granularity;
        ApplyOffset(TerrainCells.AsSpan(), offset, Size.Size);
        foreach (var context in Contexts)
        {
            ApplyOffset(context.Map.AsSpan(), offset, Size.Size);
            // The chunks no longer match their states, so all are filled anew.
            context.GridState.AsSpan().Fill(uint.MaxValue);
            context.MapDataVersion[0]++;
        }
        MarkDirty();
    }

    /// <summary>Every cell takes the value that lay an offset away from it; those whose source lies outside are cleared.</summary>
    public static void ApplyOffset<T>(Span<T> cells, Int2 offset, Int2 size) where T : struct
    {
        var firstRow = Math.Clamp(-offset.Y, 0, size.Y);
        var lastRow = Math.Clamp(size.Y - 1 - offset.Y, -1, size.Y - 1);
        var firstColumn = Math.Clamp(-offset.X, 0, size.X);
        var count = Math.Clamp(size.X - 1 - offset.X, -1, size.X - 1) - firstColumn + 1;
        // Rows are copied in an order in which none is overwritten before it is read.
        var isBackwards = offset.Y < 0;
        for (var i = 0; i < size.Y; i++)
        {
            var y = isBackwards ? size.Y - 1 - i : i;
            var row = cells.Slice(y * size.X, size.X);
            if (y < firstRow || y > lastRow || count <= 0)
            {
                row.Clear();
                continue;
            }
            cells.Slice((y + offset.Y) * size.X + firstColumn + offset.X, count).CopyTo(row[firstColumn..]);
            row[..firstColumn].Clear();
            row[(firstColumn + count)..].Clear();
        }
    }

    /// <summary>The square root, to the nearest whole number.</summary>
    public static int SqrtFastI(uint val) => (int)XRealMath.SqrtFastI(val);
}
