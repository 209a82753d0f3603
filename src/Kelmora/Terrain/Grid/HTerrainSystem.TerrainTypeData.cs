using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    /// <summary>The table of a terrain's kinds of ground.</summary>
    public struct TerrainTypeData : IDisposable
    {
        public const int Capacity = 64;

        public NativeArray<TerrainType> TerrainTypes;

        public readonly bool IsCreated => TerrainTypes.IsCreated;

        public void Allocate(int capacity)
        {
            TerrainTypes.RequireAllocate(capacity);
            TerrainTypes.AsSpan().Fill(TerrainType.Invalid);
        }

        public void Dispose() => TerrainTypes.Dispose();

        /// <summary>An invalid entry for an id outside the table, such as that of "no type".</summary>
        public readonly TerrainType GetTypeById(int id) =>
            (uint)id < (uint)TerrainTypes.Length ? TerrainTypes[id] : TerrainType.Invalid;

        /// <summary>The index of a name, or -1. The search ends at the first gap in the table.</summary>
        public readonly int GetTypeId(FixedText32 name)
        {
            for (var i = 0; i < TerrainTypes.Length; i++)
            {
                if (TerrainTypes[i].Name32 == name)
                    return i;

                if (!TerrainTypes[i].IsValid)
                    break;
            }

            return -1;
        }

        /// <summary>The index of a name, which takes the first gap when it is new; -1 when the table is full.</summary>
        public readonly int RequireTypeId(FixedText32 name)
        {
            for (var i = 0; i < TerrainTypes.Length; i++)
            {
                if (!TerrainTypes[i].IsValid)
                    TerrainTypes[i] = new TerrainType(i, TerrainType.Flags.Ground, name);

                if (TerrainTypes[i].Name32 == name)
                    return i;
            }

            return -1;
        }
    }
}
