using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>Counts what the player does.</summary>
[StandIn]
public class ChallengeSystem : SystemBase, ISerializable
{
    /// <summary>The counts of one game.</summary>
    public class Statistics
    {
        public TimeSpan ActiveGameTime;
        public int MaxTurretGlobalLevel;
    }

    /// <summary>What the player did with one kind of turret.</summary>
    public class TurretData
    {
        public int MaxLevel = -1;
        public int BuyCount;
        public int AdBuyCount;
    }

    private readonly Dictionary<TurretType, TurretData> turretStats = [];

    public Statistics Stats { get; } = new();

    public virtual void NotifyTimeElapsed(TimeSpan time, bool isActive)
    {
        if (isActive)
            Stats.ActiveGameTime += time;
    }

    /// <summary>Somebody made a sleeper sit down.</summary>
    public virtual void NotifyZombieKilled(GenericTarget source, uint zombieId) { }

    /// <summary>True when the level is new.</summary>
    public virtual bool NotifyTurretBuilt(TurretType type, int level)
    {
        Stats.MaxTurretGlobalLevel = Math.Max(Stats.MaxTurretGlobalLevel, type.BaseLevel + level);
        var data = RequireTurretStats(type);
        if (level <= data.MaxLevel)
            return false;
        data.MaxLevel = level;
        return true;
    }

    /// <summary>None for a kind that the player never had.</summary>
    public virtual TurretData? GetTurretStats(TurretType type) => turretStats.GetValueOrDefault(type);

    public virtual void NotifyTurretBuy(TurretType type, ResourceSet cost)
    {
        if (cost.IsAdvert)
            RequireTurretStats(type).AdBuyCount++;
        else
            RequireTurretStats(type).BuyCount++;
    }

    public virtual bool GetIsTurretNew(TurretType type, int level) => false;

    /// <summary>Brings the challenges up to date after a save was read.</summary>
    public virtual void PushChallengeStats() { }

    public virtual void Serialize(JBScope scope) { }

    /// <summary>What spores did to the squad.</summary>
    public virtual void NotifyBloomerDamage(int damage) { }

    private TurretData RequireTurretStats(TurretType type)
    {
        if (!turretStats.TryGetValue(type, out var data))
            turretStats[type] = data = new();
        return data;
    }
}
