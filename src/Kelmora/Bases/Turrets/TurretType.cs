using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A kind of turret: what it is worth at each of its levels, and what two of the last become.</summary>
public class TurretType : BuildingType
{
    public AudioClipBundle? Sound_Pickup;
    public AudioClipBundle? Sound_Merge;
    public AudioClipBundle? Sound_MergeFail;

    /// <summary>What a base must have reached before turrets are fused into this kind.</summary>
    public int RequiredSegmentLevel;

    /// <summary>Where the kind begins on the scale that all turrets share.</summary>
    public int BaseLevel;

    public int LevelCount = 5;
    public float DisplayScale = 1;
    public Upgrade RangeUpgrade = new(3);
    public Upgrade DmgUpgrade = new(3);
    public List<LevelConfiguration> LevelConfigs = [];

    /// <summary>What the kind comes to before two of it become one of the next.</summary>
    public int HighestLevel => BaseLevel + LevelCount - 1;

    /// <summary>The template of the next kind; none for the last one.</summary>
    public ETurret? NextUpgrade;

    /// <summary>Brings a turret of the next kind; none for the usual crate.</summary>
    public ECrate? CrateTemplate;

    public struct Upgrade(int levels)
    {
        public int BaseValue = -1;
        public int IncreaseValue = -1;
        public int Levels = levels;
    }

    /// <summary>What a turret is worth at one level.</summary>
    public struct LevelConfiguration
    {
        public ResourceSet Income;

        /// <summary>Seconds from one payment to the next.</summary>
        public float IncomeInterval;

        public int Range;
        public int HitDamage;

        /// <summary>Shown to the player; the turret itself holds its rhythm.</summary>
        public float ShootInterval;

        public int ShootCount;

        /// <summary>How much of the horde it draws.</summary>
        public float EnemyDrawDPM;

        public readonly ResourceSet GetIncomePerMinute()
        {
            var payments = TimeSpan.SecondsPerMinute / IncomeInterval;
            return Income with { Amount = Income.Amount * (float.IsFinite(payments) ? (int)payments : int.MinValue) };
        }
    }

    /// <summary>The last row serves all higher levels; nothing is worth anything below 0.</summary>
    public LevelConfiguration GetLevelConfig(int level) =>
        level < 0 || LevelConfigs.Count == 0 ? default : LevelConfigs[Math.Min(level, LevelConfigs.Count - 1)];
}
