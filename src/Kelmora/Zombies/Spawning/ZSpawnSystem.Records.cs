using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZSpawnSystem
{
    /// <summary>Where a spawner is, and what it creates.</summary>
    public struct SpawnerConfiguration()
    {
        /// <summary>For a collection of points: creates nothing by itself.</summary>
        public static readonly SpawnerConfiguration TransformCollection = new();

        public Vector3 Location;

        /// <summary>The heading of new zombies, in radians.</summary>
        public float Rotation;

        /// <summary>How far the heading may differ, in radians to either side.</summary>
        public float RotationRandom;

        public float Radius;

        /// <summary>The most zombies at the same time.</summary>
        public int ActiveCapacity;

        /// <summary>Seconds from one zombie to the next; negative when other code decides.</summary>
        public float SpawnInterval;

        /// <summary>What new zombies do; -1 for the registry's own choice.</summary>
        public sbyte BehaviourId = -1;

        /// <summary>What new zombies do first; -1 for nothing.</summary>
        public sbyte EmergeBehaviourId = -1;
    }

    public struct Spawner
    {
        public int Id;
        public SpawnerConfiguration Configuration;

        /// <summary>When the spawner last created a zombie; 0 for never.</summary>
        public uint LastSpawnTimeMS;

        /// <summary>How many of the spawner's zombies are there now.</summary>
        public int ActiveSpawned;

        /// <summary>The kinds that the spawner creates.</summary>
        public IndexRange TemplateIds;

        public readonly bool IsAtCapacity => ActiveSpawned >= ActiveCapacity;
        public readonly bool IsActive => !IsAtCapacity && SpawnInterval >= 0;
        public readonly float Radius => Configuration.Radius;
        public readonly int ActiveCapacity => Configuration.ActiveCapacity;
        public readonly float SpawnInterval => Configuration.SpawnInterval;
    }

    /// <summary>The spawner that created a zombie, and the point at which it did.</summary>
    public record struct SpawnInstance(ushort SpawnerId, ushort SpawnPointIndex)
    {
        public const ushort InvalidSpawnerId = 65535;

        public static readonly SpawnInstance Invalid = new(InvalidSpawnerId, 0);
    }

    /// <summary>A collection of points, and its spawner.</summary>
    private record struct CollectionSpawn(TransformCollection Collection, int Id);
}
