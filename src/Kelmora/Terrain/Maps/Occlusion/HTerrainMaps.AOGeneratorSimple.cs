using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public static partial class HTerrainMaps
{
    /// <summary>A sweep in the direction of a neighbour, on lines that cross each cell once.</summary>
    public struct AOGeneratorSimple : IJobBatch
    {
        public NativeArray<byte> hpixels;
        public HTerrainSystem.HeightData heightmap;
        public float factor;

        /// <summary>The way of one step in half columns and rows.</summary>
        public Int2 step;

        /// <summary>
        /// The number of lines. They enter through the first row of the sweep, slanted ones through its first column too.
        /// </summary>
        public readonly int YCount => step.Y == 0 ? heightmap.Height : heightmap.Width + heightmap.Height - 1;

        public readonly void Execute(int start, int count)
        {
            var horizon = new Horizon();
            var way = new PointH((step.X - (step.Y & 1)) / 2, step.Y);
            for (var line = start; line < start + count; line++)
            {
                var first = GetFirst(line);

                // In every other row, the first column lies on a line that has been swept already.
                if (heightmap.Grid.IsInBounds(first - way))
                    continue;

                horizon.Begin();
                float distance = 0;
                for (var cell = first; heightmap.Grid.IsInBounds(cell); cell += way, distance += heightmap.Scale.ToFloat())
                {
                    var index = heightmap.ToIndex(cell);
                    horizon.Darken(ref hpixels[index], distance, heightmap.HeightCells[index].FloatHeight, factor);
                }
            }
        }

        private readonly PointH GetFirst(int line)
        {
            var column = step.X > 0 ? 0 : heightmap.Width - 1;
            if (step.Y == 0)
                return new PointH(column, line);

            var row = step.Y > 0 ? 0 : heightmap.Height - 1;
            var beyond = line - heightmap.Width + 1;
            return beyond <= 0 ? new PointH(line, row) : new PointH(column, row + step.Y * beyond);
        }
    }
}
