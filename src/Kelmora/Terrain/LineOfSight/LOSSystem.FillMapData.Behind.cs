using static Kelmora.Terrain.LOS;

namespace Kelmora.Terrain;

public partial class LOSSystem
{
    public partial struct FillMapData
    {
        // An obstacle less than two metres above the eyes hides what is close behind it only in part.
        private const int LowOccluder = 16;

        /// <summary>How much shows of a cell behind a low obstacle. Both distances are squared.</summary>
        public static int GetRevealFactorByDistance(int tdst, int odst) => odst >= tdst
            ? 255
            : Math.Clamp(191 - 3 * Math.Max(0, SqrtFastI((uint)tdst) - SqrtFastI((uint)odst) - Granularity), 0, 255);

        /// <summary>Finds what a viewer sees of a chunk where some cells may hide behind obstacles on his horizon.</summary>
        private readonly void LookAround(in Viewer viewer, ArrayRange run, Int2 first, Int2 count, Span<byte> seen)
        {
            var points = context.OcclusionPoints.AsSpan().Slice(run.Offset, run.Length);
            var sectors = context.Horizon.Sectors.AsSpan().Slice(run.Offset, run.Length);
            var nearest = int.MaxValue;
            foreach (ref readonly var sector in sectors)
                nearest = Math.Min(nearest, sector.Distance2);
            var cursor = 0;
            for (var y = 0; y < count.Y; y++)
                for (var x = 0; x < count.X; x++)
                {
                    var place = HexGridHelper.HGridToPosG(first + new Int2(x, y), _size.ScaleG);
                    ref var known = ref seen[x + y * ChunkSize];
                    var distance2 = known == 255 ? int.MaxValue : MathHelper.GetDistance2(place, viewer.Place);
                    if (distance2 >= viewer.Reach2)
                        continue;
                    if (distance2 <= nearest)
                    {
                        // Nothing stands before the cell, whatever the direction.
                        Raise(ref known, viewer.Fade(255, distance2));
                        continue;
                    }
                    var sector = viewer.GetSector(place);
                    cursor = FindSlot(sectors, cursor, sector.Start);
                    var value = sector.Width != 0 && sectors[cursor].Overlaps(sector) ? GetOpenPart(viewer, points, sectors, cursor, sector) : 255;
                    Raise(ref known, viewer.Fade(value, sector.Distance2));
                }
        }

        /// <summary>
        /// The first point, clockwise, that ends after a direction. Neighbouring cells lie in nearly the same one, so the search starts at
        /// the last result.
        /// </summary>
        private static int FindSlot(ReadOnlySpan<Sector> sectors, int cursor, ushort angle)
        {
            for (var i = 0; i < sectors.Length; i++)
            {
                var before = sectors[cursor == 0 ? sectors.Length - 1 : cursor - 1].End;
                if (MathHelper.IsAngleBetween((ushort)(angle + 1), before, sectors[cursor].End))
                    return cursor;
                cursor = cursor == sectors.Length - 1 ? 0 : cursor + 1;
            }
            return cursor;
        }

        /// <summary>How much of a cell shows: all of it where nothing stands before it, up to none elsewhere.</summary>
        private readonly int GetOpenPart(in Viewer viewer, ReadOnlySpan<OcclusionPoint> points, ReadOnlySpan<Sector> sectors, int cursor, Sector cell)
        {
            var at = 0;  // How much of the cell's width has been tested.
            var sum = 0;
            var (hider, hiderEnd) = (-1, 0);
            for (var i = 0; i <= sectors.Length && at < cell.Width; i++)
            {
                var next = (cursor + i) % sectors.Length;
                if (i == sectors.Length || !sectors[next].Overlaps(cell))
                    break;
                var start = (ushort)(sectors[next].Start - cell.Start) is var s && s <= cell.Width ? Math.Max((int)s, at) : at;
                var end = (ushort)(sectors[next].End - cell.Start) is var e && e <= cell.Width ? e : cell.Width;
                if (hider >= 0 && start < hiderEnd && sectors[hider].Distance2 <= sectors[next].Distance2)
                {
                    // This point stands behind the one before, and hides only what is beyond that one.
                    if (end <= hiderEnd)
                        continue;
                    start = hiderEnd;
                }
                sum += GetPart(viewer, points, sectors, hider, cell, Math.Min(start, hiderEnd) - at);
                at = Math.Max(at, Math.Min(start, hiderEnd));
                sum += 255 * (start - at);
                at = start;
                (hider, hiderEnd) = (next, end);
            }
            sum += GetPart(viewer, points, sectors, hider, cell, hiderEnd - at);
            sum += 255 * (cell.Width - Math.Max(at, hiderEnd));
            return sum / cell.Width;
        }

        private readonly int GetPart(in Viewer viewer, ReadOnlySpan<OcclusionPoint> points, ReadOnlySpan<Sector> sectors, int hider, Sector cell, int width)
        {
            if (hider < 0 || width <= 0)
                return 0;
            var distance2 = sectors[hider].Distance2;
            // A cell that hides others is seen itself.
            if (cell.Distance2 <= distance2)
                return 255 * width;
            return _cells[ToIndex(points[hider].GetPoint(), _size.Size)].HeightG < viewer.Top + LowOccluder
                ? GetRevealFactorByDistance(cell.Distance2, distance2) * width
                : 0;
        }
    }
}
