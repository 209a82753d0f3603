namespace Kelmora.Missions;

public partial class ChallengeSystem
{
    /// <summary>The counts of one game.</summary>
    public sealed class StatisticsData
    {
        /// <summary>By the registry's number of the sleeper.</summary>
        public uint[] ZombiesKilled = [];

        public uint TotalZombiesKilled;

        /// <summary>What bursting Bloomers did to the squad.</summary>
        public uint BloomerDmg;

        /// <summary>The highest level of any turret that was ever built.</summary>
        public int MaxTurretGlobalLevel;

        /// <summary>By the squad.</summary>
        public int PlayerZombieKillCount;

        /// <summary>By turrets.</summary>
        public int BaseZombieKillCount;

        /// <summary>Without the time in which the game went on by itself.</summary>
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
