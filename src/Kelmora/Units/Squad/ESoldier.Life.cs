using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Units;

// Wounds, death and what comes after; levels.
public sealed partial class ESoldier
{
    [Authored] private int baseHitPoints = 10;

    private int _hitPoints;
    private int _maxHitPoints;

    /// <summary>True on death, false on revival.</summary>
    public event Action<bool>? OnDeath;

    public int HitPoints => _hitPoints;
    public int MaxHitPoints => _maxHitPoints;
    public int LastHitPointDelta => 0;
    public float TimeSinceHitPointChange => float.MaxValue;
    public bool IsDead => _hitPoints <= 0;
    public int Level { get; private set; }

    /// <summary>Whether zombies may choose it.</summary>
    public bool IsTargetable => true;

    /// <summary>The base it stands in, as of the last frame.</summary>
    public BaseSegment? StandingInSegment => World?.GetBaseSegment(Position);

    /// <summary>Where it works.</summary>
    public ESlotBase? BoundSlot { get; private set; }

    public float GetTimeSinceTookDamage() => float.MaxValue;

    public void DeltaHitPoints(int amount)
    {
        var wasDead = IsDead;
        _hitPoints = Math.Max(0, _hitPoints + amount);
        if (wasDead != IsDead)
            OnDeath?.Invoke(IsDead);
    }

    public void ForceFullHP() => DeltaHitPoints(_maxHitPoints - _hitPoints);
    public void ForceRespawn() => ForceFullHP();

    /// <summary>While somebody fetches it, it does not rise by itself.</summary>
    public void RegisterRescueSource(EBuildingMedCentre? source) { }

    /// <summary>Counted: zombies cannot choose it until all who asked have let go.</summary>
    public void RegisterInvlunerable(bool enable) { }

    /// <summary>The same, and seen.</summary>
    public void RegisterTimedInvlunerable(bool enable) { }

    /// <summary>Takes the place of one that runs; a negative time only ends that.</summary>
    public void SetTimedInvulnerability(float seconds) { }

    public void SetLevel(int level) => Level = level;
    public void LevelUp() => SetLevel(Level + 1);
    public void NotifyKillZombie(uint zombieId) { }
    public void BindToSlot(ESlotBase? slot) => BoundSlot = slot;
    public void PerformShot() { }
    public void PerformMelee() { }
    public void IssueDamage(in DamageEvent damage) => DeltaHitPoints(-damage.Damage);
    public bool SetAggroToSelf(int zombieIndex) => false;

    /// <summary>Adds something to its look, or takes it away.</summary>
    public void WearItem(Rendering.CustomizableItem item, bool enable) { }

    public void Serialize(JBScope scope) { }
}
