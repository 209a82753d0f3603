/*
 * Packs the ground layer, rotation and intensity of each cell into 16 bits, and gathers ids of the
 * ground types on the map. FillControlMapJob.Execute looks up the layer, takes a turn from the
 * cell or from GetTurn, which picks a rule by the layer's alignment, and packs the result. No cell
 * needs the result of another, so the rows can be split among batches at will. GetAllTypeIdsJob
 * works on its own.
 */
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>The layer picture: five bits of layer, six of rotation, five of intensity for every cell.</summary>
public static partial class HTerrainMaps
{
    /// <summary>Writes the layer picture, row by row.</summary>
    public struct FillControlMapJob : IJobBatch
    {
        public NativeArray<ushort> cpixels;
        public HTerrainSystem.HeightData Heightmap;
        public NativeHashMap<ushort, LayerData> TypeIdToLayerId;

        public readonly void Execute(int start, int count)
        {
            // No id is -1, so the first cell of a batch always looks up its layer; after that a
            // run of equal ids shares one lookup.
            var typeId = -1;
            var layer = default(LayerData);
            var end = (start + count) * Heightmap.Width;
            for (var index = start * Heightmap.Width; index < end; index++)
            {
                var cell = Heightmap.TypeCells[index];
                if (cell.Id != typeId)
                {
                    typeId = cell.Id;
                    // An id without an entry leaves the default layer: id 0, no rotation of its
                    // own, and the alignment whose value is 0.
                    TypeIdToLayerId.TryGetValue(cell.Id, out layer);
                }

                var rotation = layer.Rotation + (cell.HasFlag(HTerrainSystem.HeightData.TypeFlags.ManualRotation)
                    ? cell.Rotation
                    : GetTurn(layer.Alignment, index));
                // The byte cast wraps the sum to one turn and the shift keeps steps of 4: 200 +
                // 100 = 300 becomes 44, stored as 11.
                cpixels[index] = (ushort)(((layer.Id & 31) << 11) | ((byte)rotation >> 2 << 5) | (cell.Intensity >> 3));
            }
        }

        private readonly int GetTurn(HTerrainLayer.AlignmentModes alignment, int index)
        {
            switch (alignment)
            {
                case HTerrainLayer.AlignmentModes.Clustered:
                    return GetPatch(index);
                case HTerrainLayer.AlignmentModes.WithNormal:
                    return GetTurnOfSlope(index);
                case HTerrainLayer.AlignmentModes.Random90:
                    // Only the lowest two bits of the patch outlast the byte cast in Execute,
                    // which leaves quarter turns: patch 7 gives 448, which wraps to 192.
                    return GetPatch(index) * 64;
                case HTerrainLayer.AlignmentModes.Random:
                    var mixed = (uint)index ^ ((uint)index << 3);
                    mixed ^= mixed >> 5;
                    return (int)(mixed * unchecked((uint)-61));
                default:
                    return 0;
            }
        }

        /// <summary>A rotation that a patch of neighbouring cells shares.</summary>
        private readonly int GetPatch(int index)
        {
            var cell = Heightmap.FromIndex(index);
            var patch = CoherentNoise.Generator.Voronoi.GetVoronoiPosition2D(cell.PackedX * 0.3f, cell.PackedY * 0.3f, 1).X;
            // Multiplying the float's raw bits scatters the turns, yet cells that get the very
            // same X share one.
            return (byte)(patch == 0 ? 0 : BitConverter.SingleToInt32Bits(patch) * 195);
        }

        /// <summary>A rotation down the slope, in fewer steps the gentler it is.</summary>
        private readonly int GetTurnOfSlope(int index)
        {
            var sum = Vector3.Zero;
            var area = new HexDirections.HexAreaIterator(Heightmap.FromIndex(index), 1);
            while (area.Next())
                sum += Heightmap.ComputeLocalNormalF(area.Current);

            if (sum.Y > 0.95f)
                return GetPatch(index);

            int turn = GetRotation(new Vector2(sum.X, sum.Z));
            if (sum.Y > 0.8f)
                turn = (turn + 2) & ~3;
            if (sum.Y > 0.9f)
                turn = (turn + 4) & ~7;

            return turn;
        }
    }

    /// <summary>Collects the kinds of ground that are in use.</summary>
    public struct GetAllTypeIdsJob : IJob
    {
        public HTerrainSystem.HeightData Heightmap;
        public Int2 Size;
        public NativeHashSet<byte> TypeIds;

        public readonly void Execute()
        {
            ulong found = 0;
            // Ids are only added, so those already in the set when the job starts stay there.
            foreach (var cell in Heightmap.TypeCells.AsSpan(0, Size.X * Size.Y))
            {
                var bit = 1ul << (cell.Id & 63);
                if ((found & bit) != 0)
                    continue;

                found |= bit;
                TypeIds.Add(cell.Id);
            }
        }
    }
}
