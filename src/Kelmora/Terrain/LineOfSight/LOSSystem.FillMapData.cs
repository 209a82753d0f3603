/*
 * Brings one side's visibility map up to date for a rectangle of chunks, in batches that workers
 * can share. Execute turns each index into a chunk, and Fill compares the chunk's new state with
 * its last one to decide whether there is work. If so, the viewers listed for that chunk raise
 * values in a buffer on the stack, which Write then copies into the map. UpdateChunks runs this
 * after FillGridData, in one job or two.
 */
using System.Threading;

namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>Writes what is seen into the cells of the chunks around a change.</summary>
    public partial struct FillMapData(LOSSystem system, LOSContext context, RectInt chunks) : IJobBatch
    {
        private readonly Sizing _size = system.Size;
        private readonly Int2 _worldOffset = system.WorldOffsetG;
        private readonly Int2 _obstructionOffset = system.ObstructionOffsetG;
        private readonly NativeArray<TerrainCell> _cells = system.TerrainCells;

        public readonly void Execute(int start, int count)
        {
            var hasChanged = false;
            // Indices run row by row through the rectangle: with X 2, Y 1 and Width 3, index 4 is
            // chunk (3, 2).
            for (var i = start; i < start + count; i++)
                hasChanged |= Fill(new(chunks.X + i % chunks.Width, chunks.Y + i / chunks.Width));
            // Batches may end at the same time on several workers, so the shared counter is raised
            // atomically, at most once per batch.
            if (hasChanged)
                Interlocked.Increment(ref context.MapDataVersion[0]);
        }

        /// <returns>Whether any cell is seen in another way than before.</returns>
        private readonly bool Fill(Int2 chunk)
        {
            var index = ToIndex(chunk, _size.ChunkSize);
            var state = context.NewGridState[index];
            ref var known = ref context.GridState[index];
            // An equal state proves nothing has changed only if the chunk is unseen or seen whole.
            // Otherwise a viewer may have moved within reach, so it is filled again.
            if (state == known && (state == 0 || (state & IsSeenWhole) == IsSeenWhole))
                return false;
            known = state;

            Span<byte> seen = stackalloc byte[ChunkSize * ChunkSize];
            var first = chunk * ChunkSize;
            // Chunks at the edge are cut to the map. If its width is a multiple of ChunkSize, the
            // last column has no cells and nothing is written.
            var count = Int2.Min(_size.Size - first, new(ChunkSize, ChunkSize));
            if ((state & IsSeenWhole) == IsSeenWhole)
                seen.Fill(255);
            else
            {
                seen.Clear();
                if ((state & HasSimple) != 0)
                    foreach (var id in context.GridAgentsSimple.GetValues(index))
                        Look(GetViewer(id), first, count, seen);
                if ((state & HasComplex) != 0)
                    foreach (var id in context.GridAgentsComplex.GetValues(index))
                        LookAround(GetViewer(id), context.GridAgentsComplexOcclusionRange[id], first, count, seen);
            }
            return Write(seen, first, count);
        }

        private readonly Viewer GetViewer(int id) => new(context.Agents[id], _worldOffset, _obstructionOffset, _size);

        /// <summary>Finds what a viewer sees of a chunk where nothing is in the way: only the distance counts.</summary>
        private static void Look(in Viewer viewer, Int2 first, Int2 count, Span<byte> seen)
        {
            for (var y = 0; y < count.Y; y++)
                for (var x = 0; x < count.X; x++)
                    if (viewer.GetDistance2(first + new Int2(x, y)) is var distance2 && distance2 < viewer.Reach2)
                        Raise(ref seen[x + y * ChunkSize], viewer.Fade(255, distance2));
        }

        private static void Raise(ref byte seen, int value)
        {
            // The strongest view wins, so the order of viewers doesn't matter. Without the cap,
            // 256 would wrap to 0.
            if (value > seen)
                seen = (byte)Math.Min(value, 255);
        }

        private readonly bool Write(ReadOnlySpan<byte> seen, Int2 first, Int2 count)
        {
            var hasChanged = false;
            for (var y = 0; y < count.Y; y++)
            {
                var row = context.Map.AsSpan(ToIndex(first.X, first.Y + y, _size.Size), count.X);
                for (var x = 0; x < row.Length; x++)
                {
                    var now = seen[x + y * ChunkSize];
                    hasChanged |= row[x].Visibility != now;
                    // Visibility may fall again but Discovered never does: after 200 and then 80,
                    // they are 80 and 200.
                    row[x] = new(now, Math.Max(row[x].Discovered, now));
                }
            }
            return hasChanged;
        }
    }
}
