namespace Kelmora.Missions;

public partial class ChallengeSystem
{
    /// <summary>The counts of one game.</summary>
    public sealed class StatisticsData
    {
        /// <summary>By kind of sleeper, as the registry numbers them.</summary>
        public uint[] ZombiesKilled = [];

        public uint TotalZombiesKilled;

        /// <summary>The damage that bursting Bloomers did to the squad.</summary>
        public uint BloomerDmg;

        /// <summary>The highest level of any turret that was ever built.</summary>
        public int MaxTurretGlobalLevel;

        /// <summary>How many sleepers the squad made sit down.</summary>
        public int PlayerZombieKillCount;

        /// <summary>How many sleepers turrets made sit down.</summary>
        public int BaseZombieKillCount;

        /// <summary>How long the player has played, without the time in which the game went on by itself.</summary>
        public TimeSpan ActiveGameTime;
    }

    /// <summary>What the player did with one kind of turret.</summary>
    public sealed class TurretData
    {
        public int MaxLevel = -1;
        public int BuyCount;
        public int AdBuyCount;
        public int BuildCount;
    }
}
