using Kelmora.Bases;
using Kelmora.Foundation;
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

    public Statistics Stats { get; } = new();

    public virtual void NotifyTimeElapsed(TimeSpan time, bool isActive)
    {
        if (isActive)
            Stats.ActiveGameTime += time;
    }

    /// <summary>Somebody made a sleeper sit down.</summary>
    public virtual void NotifyZombieKilled(GenericTarget source, uint zombieId) { }

    /// <summary>True when the level is new.</summary>
    public virtual bool NotifyTurretBuilt(TurretType type, int level) => false;

    public virtual bool GetIsTurretNew(TurretType type, int level) => false;

    /// <summary>Brings the challenges up to date after a save was read.</summary>
    public virtual void PushChallengeStats() { }

    public virtual void Serialize(JBScope scope) { }

    /// <summary>What spores did to the squad.</summary>
    public virtual void NotifyBloomerDamage(int damage) { }
}
