namespace Kelmora.Zombies;

public partial class ZMapSystem
{
    /// <summary>
    /// Files every zombie under the place where it stands. Each cell has sixteen buckets of 2 by 2 metres, each a chain of runs
    /// of eight zombies. Positions are kept here a second time, so that eight neighbours are weighed at once. The map remembers
    /// where it filed a zombie, and never computes that from the zombie's position.
    /// </summary>
    public sealed class ZombiesMapData
    {
        internal const int BucketSize = 2;
        internal const int RunLength = 8;

        private const int BucketsPerSide = CellSize / BucketSize;
        private const int BucketsPerCell = BucketsPerSide * BucketsPerSide;
        private const int CellCount = 1 << 16;
        private const int None = 0;

        // Run 0 is never used: in all these arrays 0 means none, as in a fresh array.
        private readonly int[] _firstRuns = new int[CellCount * BucketsPerCell];
        private readonly int[] _buckets = new int[ZSystem.MaxZombies];
        private readonly int[] _slots = new int[ZSystem.MaxZombies];
        private int[] _nextRuns = new int[128];
        private int[] _counts = new int[128];
        private int _runs = 1;
        private int _freeRun;

        /// <summary>The x coordinate in each slot; NaN when the slot is free or its zombie is dead.</summary>
        internal float[] X = new float[128 * RunLength];

        /// <summary>The z coordinate in each slot; NaN when the slot is free or its zombie is dead.</summary>
        internal float[] Z = new float[128 * RunLength];

        /// <summary>The record index of the zombie in each slot.</summary>
        internal int[] Indices = new int[128 * RunLength];

        public int Count { get; private set; }

        public bool Contains(int index) => _slots[index] != None;

        /// <summary>Files a zombie under its present position only.</summary>
        internal void Put(int index, Vector3 position, bool isHidden)
        {
            var bucket = GetBucket(GetBucketCoordinate(position.X), GetBucketCoordinate(position.Z));
            if (_slots[index] == None || _buckets[index] != bucket)
            {
                Remove(index);
                Insert(index, bucket);
            }
            var slot = _slots[index];
            X[slot] = isHidden ? float.NaN : position.X;
            Z[slot] = isHidden ? float.NaN : position.Z;
        }

        /// <summary>
        /// Updates the position of a zombie during a step, so that its neighbours see it there. Its bucket changes later.
        /// </summary>
        internal void Follow(int index, Vector3 position)
        {
            var slot = _slots[index];
            if (slot == None || float.IsNaN(X[slot]))
                return;
            X[slot] = position.X;
            Z[slot] = position.Z;
        }

        /// <summary>Hides a dead zombie, so that others do not make way for it.</summary>
        internal void Hide(int index)
        {
            if (_slots[index] is not None and var slot)
                X[slot] = Z[slot] = float.NaN;
        }

        internal void Remove(int index)
        {
            var slot = _slots[index];
            if (slot == None)
                return;
            // The last zombie of the first run takes the free slot, so only first runs have room.
            ref var first = ref _firstRuns[_buckets[index]];
            var run = first;
            var last = run * RunLength + --_counts[run];
            var moved = Indices[last];
            X[slot] = X[last];
            Z[slot] = Z[last];
            Indices[slot] = moved;
            _slots[moved] = slot;
            _slots[index] = None;
            X[last] = Z[last] = float.NaN;
            Count--;
            if (_counts[run] != 0)
                return;
            first = _nextRuns[run];
            _nextRuns[run] = _freeRun;
            _freeRun = run;
        }

        /// <summary>
        /// The zombies registered in a cell, including dead ones. The result is complete as long as no zombie is created or removed.
        /// </summary>
        public CellValues GetValues(int cellId) => new(this, cellId & (CellCount - 1));

        internal static int GetBucketCoordinate(float value) => (int)MathF.Floor(value / BucketSize);

        internal static int GetBucket(int x, int z)
        {
            var cell = (x >> 2) + ((z >> 2) << 8) & (CellCount - 1);
            return cell * BucketsPerCell + (z & BucketsPerSide - 1) * BucketsPerSide + (x & BucketsPerSide - 1);
        }

        internal int GetFirstRun(int bucket) => _firstRuns[bucket];

        internal int GetNextRun(int run) => _nextRuns[run];

        private void Insert(int index, int bucket)
        {
            ref var first = ref _firstRuns[bucket];
            if (first == None || _counts[first] == RunLength)
            {
                var run = TakeRun();
                _nextRuns[run] = first;
                first = run;
            }
            var slot = first * RunLength + _counts[first]++;
            Indices[slot] = index;
            _slots[index] = slot;
            _buckets[index] = bucket;
            Count++;
        }

        private int TakeRun()
        {
            var run = _freeRun;
            if (run != None)
            {
                _freeRun = _nextRuns[run];
            }
            else
            {
                run = _runs++;
                if (run == _counts.Length)
                {
                    Array.Resize(ref _counts, run * 2);
                    Array.Resize(ref _nextRuns, run * 2);
                    Array.Resize(ref X, run * 2 * RunLength);
                    Array.Resize(ref Z, run * 2 * RunLength);
                    Array.Resize(ref Indices, run * 2 * RunLength);
                }
            }
            _counts[run] = 0;
            X.AsSpan(run * RunLength, RunLength).Fill(float.NaN);
            Z.AsSpan(run * RunLength, RunLength).Fill(float.NaN);
            return run;
        }

        /// <summary>The record indices of a cell, for foreach.</summary>
        public struct CellValues
        {
            private readonly ZombiesMapData? _map;
            private readonly int _cellId;
            private int _bucket;
            private int _run;
            private int _place;

            internal CellValues(ZombiesMapData map, int cellId)
            {
                _map = map;
                _cellId = cellId;
                _bucket = -1;
            }

            public int Current { get; private set; }

            public readonly CellValues GetEnumerator() => this;

            public bool MoveNext()
            {
                if (_map is null)
                    return false;
                while (true)
                {
                    if (_run != None && _place < _map._counts[_run])
                    {
                        Current = _map.Indices[_run * RunLength + _place++];
                        return true;
                    }
                    _place = 0;
                    _run = _run != None ? _map._nextRuns[_run] : None;
                    while (_run == None)
                    {
                        if (++_bucket >= BucketsPerCell)
                            return false;
                        _run = _map._firstRuns[_cellId * BucketsPerCell + _bucket];
                    }
                }
            }
        }
    }
}
