using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZSpawnSystem
{
    /// <summary>Where a spawner is, and what it makes.</summary>
    public struct SpawnerConfiguration()
    {
        /// <summary>Makes nothing by itself.</summary>
        public static readonly SpawnerConfiguration TransformCollection = new();

        public Vector3 Location;

        /// <summary>The heading of new zombies, in radians.</summary>
        public float Rotation;

        /// <summary>To either side.</summary>
        public float RotationRandom;

        public float Radius;

        /// <summary>The most that are there at once.</summary>
        public int ActiveCapacity;

        /// <summary>Seconds; negative when others say when.</summary>
        public float SpawnInterval;

        /// <summary>-1 for the registry's own choice.</summary>
        public sbyte BehaviourId = -1;

        /// <summary>Done first; -1 for nothing.</summary>
        public sbyte EmergeBehaviourId = -1;
    }

    public struct Spawner
    {
        public int Id;
        public SpawnerConfiguration Configuration;

        /// <summary>0 before the first zombie.</summary>
        public uint LastSpawnTimeMS;

        /// <summary>Its zombies that are there now.</summary>
        public int ActiveSpawned;

        /// <summary>Its kinds.</summary>
        public IndexRange TemplateIds;

        public readonly bool IsAtCapacity => ActiveSpawned >= ActiveCapacity;
        public readonly bool IsActive => !IsAtCapacity && SpawnInterval >= 0;
        public readonly float Radius => Configuration.Radius;
        public readonly int ActiveCapacity => Configuration.ActiveCapacity;
        public readonly float SpawnInterval => Configuration.SpawnInterval;
    }

    /// <summary>Who made a zombie, and at which of its points.</summary>
    public record struct SpawnInstance(ushort SpawnerId, ushort SpawnPointIndex)
    {
        public const ushort InvalidSpawnerId = 65535;

        public static readonly SpawnInstance Invalid = new(InvalidSpawnerId, 0);
    }

    /// <summary>A scripted set of points, and its spawner.</summary>
    private record struct CollectionSpawn(TransformCollection Collection, int Id);
}
