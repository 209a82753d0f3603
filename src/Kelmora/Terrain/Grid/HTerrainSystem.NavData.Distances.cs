using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    /// <summary>The distances to blocked cells. They spread from the cells that changed, only as far as they matter.</summary>
    public partial struct NavData
    {
        public readonly bool RequiresResolve => _pending is { Stack.Length: > 0 };

        /// <summary>Adds reasons that block a cell, or takes some away.</summary>
        /// <returns>False outside the grid.</returns>
        public readonly bool MarkObstacle(PointH cell, int delta)
        {
            if (!IsInBounds(cell) || _pending is null)
                return false;

            ref var stored = ref Cells[ToIndex(cell)];
            var changed = stored;
            if (changed.MarkObstacle(delta))
            {
                // Unfinished changes of the other kind need the cell as it was.
                RequireStackState(changed.IsObstacle);
                changed.Data = (byte)(changed.IsObstacle ? 0 : MaxDistance);
                _pending.Stack.Add(cell);
            }

            stored = changed;
            _pending.Version++;
            return true;
        }

        /// <summary>Prepares for changes of one kind by finishing those of the other.</summary>
        public readonly void RequireStackState(bool add)
        {
            if (_pending is null || _pending.IsAdd == add)
                return;

            ResolveStack();
            _pending.IsAdd = add;
        }

        /// <summary>Brings all distances up to date.</summary>
        public readonly void ResolveStack()
        {
            if (_pending is null)
                return;

            var stack = _pending.Stack;
            while (stack.Length > 0)
            {
                var count = stack.Length;
                for (var i = 0; i < count; i++)
                    Spread(stack, stack[i]);

                stack.RemoveRange(0, count);
                _pending.Version++;
            }
        }

        private readonly void Spread(NativeList<PointH> stack, PointH from)
        {
            // Written for speed: while a terrain loads, most of its cells come through here.
            var cells = Cells.AsSpan();
            var size = Size;
            var isAdd = _pending!.IsAdd;
            var distance = cells[from.GetPackedIndex(size.X)].Distance + 1;
            for (var i = 0; i < PointH.Directions.Length; i++)
            {
                var neighbour = from + PointH.Directions.Points[i];
                if ((uint)neighbour.PackedX >= (uint)size.X || (uint)neighbour.PackedY >= (uint)size.Y)
                    continue;

                ref var cell = ref cells[neighbour.GetPackedIndex(size.X)];
                if (isAdd ? cell.Distance > distance : cell.DistDir == i)
                {
                    cell.Data = (byte)(isAdd ? distance + (i << 5) : MaxDistance);
                    stack.Add(neighbour);
                }
            }
        }
    }
}
