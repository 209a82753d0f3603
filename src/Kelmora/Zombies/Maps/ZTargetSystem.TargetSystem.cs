using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZTargetSystem
{
    /// <summary>The targets as tables, for the horde's steps.</summary>
    public sealed class TargetSystem
    {
        private const int Capacity = 512;

        // A zombie looks no farther than this many ground cells, see ZB_Idle.
        private const int SightCells = 2;

        private readonly ushort[] _near = new ushort[1 << 16];

        public NativeHashMap<int, int> TargetIds;

        /// <summary>From cells to target indices. A target that has a place is filed under its cell only.</summary>
        public NativeMultiHashMap<ushort, int> TargetsMap;

        public NativeSparseArray<TargetData> Targets;
        public NativeList<TargetStateData> TargetState;

        /// <summary>The strikes since the last delivery.</summary>
        public readonly List<Hit> Hits = [];

        public readonly record struct Hit(int TargetIndex, int ZombieIndex);

        public bool IsCreated => TargetIds.IsCreated;

        public void Allocate()
        {
            TargetIds.Allocate(Capacity);
            TargetsMap.Allocate(2 * Capacity);
            Targets = new NativeSparseArray<TargetData>(Capacity);
            TargetState.Allocate(Capacity);
        }

        public void Dispose()
        {
            TargetIds.SafeDispose();
            TargetsMap.SafeDispose();
            Targets.SafeDispose();
            TargetState.SafeDispose();
            Hits.Clear();
        }

        public int ResolveTargetId(int id) => IsCreated && TargetIds.TryGetValue(id, out var index) ? index : NoTarget;

        public bool TryGetValue(int targetIndex, out TargetData data)
        {
            data = (uint)targetIndex < (uint)Targets.Items.Length ? Targets[targetIndex] : default;
            if (data.Type != TargetTypes.None)
                return true;
            data = default;
            return false;
        }

        /// <summary>Notes a strike. The target is told of it after the step.</summary>
        public void ApplyDamage(int targetIndex, int damage, int zombieIndex)
        {
            TargetState[targetIndex].Damage += damage;
            Hits.Add(new Hit(targetIndex, zombieIndex));
        }

        /// <summary>
        /// Whether any target may be within the sight of a zombie at a place. Mostly there is none, which saves a search.
        /// </summary>
        public bool IsNear(Vector3 position) => _near[ZMapSystem.WorldToCellId(position)] != 0;

        /// <summary>The nearest target of the given kinds; -1 when none is within the distance.</summary>
        public int GetNearestTarget(Vector3 position, float maxDistance, TargetTypes mask = TargetTypes.All)
        {
            var best = NoTarget;
            if (TargetsMap.Count == 0)
                return best;
            var best2 = maxDistance * maxDistance;
            var from = new Vector2(position.X, position.Z) / CellSize;
            var cells = new SpiralIterator(from);
            var ring = 0;
            var isRingInReach = true;
            while (cells.MoveNext())
            {
                if (cells.Ring > ring)
                {
                    // A far cell alone does not end the search: the others of its ring may be nearer.
                    if (!isRingInReach)
                        return best;
                    ring = cells.Ring;
                    isRingInReach = false;
                }
                if (cells.GetDistanceSq(from) * (CellSize * CellSize) >= best2)
                    continue;
                isRingInReach = true;
                foreach (var index in TargetsMap.GetValues(CellToCellId(cells.Current)))
                {
                    ref readonly var target = ref Targets[index];
                    var distance2 = Vector3.DistanceSquared(target.Location, position);
                    if ((target.Type & mask) != 0 && distance2 < best2)
                        (best, best2) = (index, distance2);
                }
            }
            return best;
        }

        internal int Take(int id)
        {
            var index = Targets.Allocate();
            Targets[index] = TargetData.Invalid;
            TargetIds[id] = index;
            while (TargetState.Length <= index)
                TargetState.Add(default);
            TargetState[index] = default;
            return index;
        }

        internal void Free(int id, int index)
        {
            SetTargetData(index, TargetData.Invalid);
            TargetIds.Remove(id);
            // The array keeps its length: zombies may hold the index until they look again.
            Targets.Return(index, 1, false);
        }

        internal void SetTargetData(int index, in TargetData data)
        {
            if (!IsCreated || (uint)index >= (uint)Targets.Items.Length)
                return;
            ref var target = ref Targets[index];
            var (wasKnown, isKnown) = (target.Type != TargetTypes.None, data.Type != TargetTypes.None);
            ushort from = WorldToCellId(target.Location), to = WorldToCellId(data.Location);
            Int2 groundFrom = ZMapSystem.WorldToCell(target.Location), groundTo = ZMapSystem.WorldToCell(data.Location);
            target = data;
            if (wasKnown && (!isKnown || from != to))
                TargetsMap.Remove(from, index);
            if (isKnown && (!wasKnown || from != to))
                TargetsMap.Add(to, index);
            if (wasKnown && isKnown && groundFrom == groundTo)
                return;
            if (wasKnown)
                MarkNear(groundFrom, ushort.MaxValue);
            if (isKnown)
                MarkNear(groundTo, 1);
        }

        /// <summary>Returns the damage that was collected, and resets it.</summary>
        internal int TakeDamage(int index)
        {
            var damage = TargetState[index].Damage;
            TargetState[index].Damage = 0;
            return damage;
        }

        private void MarkNear(Int2 middle, ushort change)
        {
            for (var z = middle.Y - SightCells; z <= middle.Y + SightCells; z++)
                for (var x = middle.X - SightCells; x <= middle.X + SightCells; x++)
                    _near[ZMapSystem.CellToCellId(new Int2(x, z))] += change;
        }
    }
}
