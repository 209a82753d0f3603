namespace Kelmora.Zombies;

public partial class ZC_BaseDirector
{
    /// <summary>An attacker that is planned, or on its way. Times are those of the engine's clock.</summary>
    /// <param name="ZombieId">The invalid id until the zombie is created.</param>
    public readonly record struct RegisteredZombie(uint ZombieId, int SpawnConfigId, float SpawnTime, float ArrivalTime);

    /// <param name="DamagePerMinute">The damage of the turret, by which it draws attackers.</param>
    public readonly record struct RegisteredTurret(int StructureId, float DamagePerMinute);

    /// <summary>One way to the base, from where attackers are created to where they attack.</summary>
    public struct RegisteredPath()
    {
        /// <summary>The road segment at which the way begins.</summary>
        public int SegmentId;

        /// <summary>Tells which way is taken at each fork.</summary>
        public uint Seed;

        /// <summary>The length of the first segment.</summary>
        public float StartRange;

        public float Length;

        /// <summary>The length up to the first place that the player sees.</summary>
        public float LengthSkip;

        public float Speed = 1.5f;

        public readonly float TotalDuration => Length / Speed;
        public readonly float TimeToWalk => (Length - LengthSkip) / Speed;
    }
}
