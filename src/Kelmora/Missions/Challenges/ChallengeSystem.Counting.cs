using Kelmora.Bases;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Missions;

// What happens in the game is counted here.
public partial class ChallengeSystem
{
    private readonly Dictionary<TurretType, TurretData> _turretStats = [];

    /// <summary>Counts a sleeper that was made to sit down.</summary>
    public void NotifyZombieKilled(GenericTarget source, uint zombieId)
    {
        // The sleeper may have been removed already; its record still tells the kind.
        if (World?.ZombieSystem is not { } zombies || zombies.Resolve(zombieId, force: true) is not (>= 0 and var index))
            return;
        var kind = Zombies.ZSystem.GetTemplateId(zombies.Zombies[index]);
        if (kind >= Statistics.ZombiesKilled.Length)
            return;
        Statistics.ZombiesKilled[kind]++;
        Statistics.TotalZombiesKilled++;
        if (source.Component is ESoldier)
            Statistics.PlayerZombieKillCount++;
        else if (source.Component is ETurret)
            Statistics.BaseZombieKillCount++;
        NotifyStatChange();
        OnZombieKilled.Each(listener => listener(source, zombieId));
    }

    public void NotifyBloomerDamage(int damage)
    {
        if (damage <= 0)
            return;
        Statistics.BloomerDmg += (uint)damage;
        OnBloomerDmg.Each(listener => listener(damage));
    }

    /// <summary>True when the player never had such a turret of this level.</summary>
    public bool NotifyTurretBuilt(TurretType type, int level)
    {
        Statistics.MaxTurretGlobalLevel = Math.Max(Statistics.MaxTurretGlobalLevel, type.BaseLevel + level);
        var data = RequireTurretStats(type);
        data.BuildCount++;
        if (level <= data.MaxLevel)
            return false;
        data.MaxLevel = level;
        return true;
    }

    public void NotifyTurretBuy(TurretType type, ResourceSet cost)
    {
        if (cost.IsAdvert)
            RequireTurretStats(type).AdBuyCount++;
        else
            RequireTurretStats(type).BuyCount++;
    }

    /// <summary>Null for a kind that the player never had.</summary>
    public TurretData? GetTurretStats(TurretType type) => _turretStats.GetValueOrDefault(type);

    public TurretData RequireTurretStats(TurretType type)
    {
        if (!_turretStats.TryGetValue(type, out var data))
            _turretStats[type] = data = new();
        return data;
    }

    public bool GetIsTurretNew(TurretType type, int level) => (GetTurretStats(type)?.MaxLevel ?? -1) < level;

    /// <param name="isActive">True while the player plays, not while the game goes on by itself.</param>
    public void NotifyTimeElapsed(TimeSpan time, bool isActive)
    {
        if (isActive)
            Statistics.ActiveGameTime += time;
    }
}
