using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>
/// Lowers slopes that are too steep for soil, and single cells that stand out, which low sun would turn into dark
/// spikes. Cliffs stay.
/// </summary>
internal static class LooseGround
{
    private const int Passes = 12;

    // How far heights may differ, in 32nds of a unit: from a neighbour's, and from the middle of them all.
    private const int Steepest = 30, Highest = 5;

    public static void Settle(HTerrainSystem.HeightData map)
    {
        var cells = map.HeightCells;
        var before = new short[cells.Length];
        for (var pass = 0; pass < Passes; pass++)
        {
            for (var i = 0; i < before.Length; i++)
                before[i] = cells[i].Height;
            for (var i = 0; i < before.Length; i++)
                cells[i].Height = (short)(before[i] + GetSlide(map, before, i));
        }
    }

    private static int GetSlide(in HTerrainSystem.HeightData map, short[] heights, int index)
    {
        var (cell, moved, sum) = (map.FromIndex(index), 0, 0);
        if (map.CliffCells[index].MaskTop != 0)
            return 0;
        foreach (var way in PointH.Directions.Points)
        {
            if (!map.Grid.IsInBounds(cell + way))
                return 0;
            var beside = map.ToIndex(cell + way);
            if (map.CliffCells[beside].MaskTop != 0)
                return 0;
            var step = heights[beside] - heights[index];
            sum += step;
            moved += step - Math.Clamp(step, -Steepest, Steepest);
        }
        var bump = sum / 6;
        return moved / 6 + (bump - Math.Clamp(bump, -Highest, Highest)) / 2;
    }
}
