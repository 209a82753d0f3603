namespace Kelmora.Zombies;

public partial class ZC_BaseDirector
{
    /// <summary>An attacker who is to arrive, or is on the way. Times are those of the engine's clock.</summary>
    /// <param name="ZombieId">Invalid until it rises.</param>
    public readonly record struct RegisteredZombie(uint ZombieId, int SpawnConfigId, float SpawnTime, float ArrivalTime);

    /// <param name="DamagePerMinute">How much of the horde it draws.</param>
    public readonly record struct RegisteredTurret(int StructureId, float DamagePerMinute);

    /// <summary>One way to the base, from where attackers rise to where they attack.</summary>
    public struct RegisteredPath()
    {
        /// <summary>The first segment.</summary>
        public int SegmentId;

        /// <summary>The turnings.</summary>
        public uint Seed;

        /// <summary>The length of the first segment.</summary>
        public float StartRange;

        public float Length;

        /// <summary>Up to the first place in sight.</summary>
        public float LengthSkip;

        public float Speed = 1.5f;

        public readonly float TotalDuration => Length / Speed;
        public readonly float TimeToWalk => (Length - LengthSkip) / Speed;
    }
}
