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

        /// <summary>The least seconds from one mob to the next.</summary>
        public float IntervalBase;

        /// <summary>Up to this many seconds are added at random.</summary>
        public float IntervalRandom;

        /// <summary>How much each lit base shortens the interval.</summary>
        public float IntervalPerBaseDivisor;

        public readonly float GetInterval(float rnd, int baseCount) =>
            (IntervalBase + IntervalRandom * rnd) / (IntervalPerBaseDivisor * baseCount + 1);
    }

    /// <summary>The present mob of one configuration.</summary>
    public struct MobEvent
    {
        public uint Seed;
        public float TimeSinceInvoke;

        /// <summary>The packed ids of the mob's zombies.</summary>
        public List<uint> SpawnedZombies;

        public Vector3 SpawnPosition;

        /// <summary>The road of lures that leads the mob; -1 for none.</summary>
        public int LurePathId;
    }
}
