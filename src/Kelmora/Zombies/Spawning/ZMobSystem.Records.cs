namespace Kelmora.Zombies;

public partial class ZMobSystem
{
    /// <summary>How large mobs of a kind are, and how often they come.</summary>
    public struct MobConfiguration
    {
        public static readonly MobConfiguration Default = new()
        {
            Count = 10, IntervalBase = 60, IntervalRandom = 60, IntervalPerBaseDivisor = 0.1f,
        };

        public int Count;

        /// <summary>Seconds.</summary>
        public float IntervalBase;

        /// <summary>Up to so many seconds more.</summary>
        public float IntervalRandom;

        /// <summary>How much each lit base hurries them.</summary>
        public float IntervalPerBaseDivisor;

        public readonly float GetInterval(float rnd, int baseCount) =>
            (IntervalBase + IntervalRandom * rnd) / (IntervalPerBaseDivisor * baseCount + 1);
    }

    /// <summary>The mob of one configuration.</summary>
    public struct MobEvent
    {
        public uint Seed;
        public float TimeSinceInvoke;

        /// <summary>Packed ids.</summary>
        public List<uint> SpawnedZombies;

        public Vector3 SpawnPosition;

        /// <summary>-1 without a road.</summary>
        public int LurePathId;
    }
}
