using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A kind of turret: its values at each of its levels, and the next kind that two of it become.</summary>
public class TurretType : BuildingType
{
    public AudioClipBundle? Sound_Pickup;
    public AudioClipBundle? Sound_Merge;
    public AudioClipBundle? Sound_MergeFail;

    /// <summary>The level that a base needs before turrets are fused into this kind.</summary>
    public int RequiredSegmentLevel;

    /// <summary>The global level of this kind's level 0. All kinds of turrets share one scale of levels.</summary>
    public int BaseLevel;

    public int LevelCount = 5;
    public float DisplayScale = 1;
    public Upgrade RangeUpgrade = new(3);
    public Upgrade DmgUpgrade = new(3);
    public List<LevelConfiguration> LevelConfigs = [];

    /// <summary>The highest global level of this kind.</summary>
    public int HighestLevel => BaseLevel + LevelCount - 1;

    /// <summary>The template of the next kind; null for the last one.</summary>
    public ETurret? NextUpgrade;

    /// <summary>The crate that brings a turret of the next kind; null for the usual crate.</summary>
    public ECrate? CrateTemplate;

    public struct Upgrade(int levels)
    {
        public int BaseValue = -1;
        public int IncreaseValue = -1;
        public int Levels = levels;
    }

    /// <summary>The values of a turret at one level.</summary>
    public struct LevelConfiguration
    {
        public ResourceSet Income;

        /// <summary>Seconds between payments.</summary>
        public float IncomeInterval;

        public int Range;
        public int HitDamage;

        /// <summary>Seconds between shots as the player is told. The turret itself uses its own interval.</summary>
        public float ShootInterval;

        public int ShootCount;

        /// <summary>How strongly the turret attracts the horde.</summary>
        public float EnemyDrawDPM;

        public readonly ResourceSet GetIncomePerMinute()
        {
            var payments = TimeSpan.SecondsPerMinute / IncomeInterval;
            return Income with { Amount = Income.Amount * (float.IsFinite(payments) ? (int)payments : int.MinValue) };
        }
    }

    /// <summary>The values of a level; default below 0. A level beyond the last one uses the last.</summary>
    public LevelConfiguration GetLevelConfig(int level) =>
        level < 0 || LevelConfigs.Count == 0 ? default : LevelConfigs[Math.Min(level, LevelConfigs.Count - 1)];
}
