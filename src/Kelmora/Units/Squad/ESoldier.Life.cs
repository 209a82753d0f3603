using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Units;

// Wounds, death and getting up again; levels.
public sealed partial class ESoldier
{
    private const float FlashDuration = 0.4f;
    private const int FirstLevelXP = 15;
    private const int LevelXP = 5;

    private static readonly Color32 HurtFlash = new(76, 76, 76, 76);
    private static readonly Color32 InvulnerableHighlight = new(102, 102, 102, 102);
    private static readonly Vector3 HealthBarOffset = new(0, 3.2f, 0);

    [Authored] private int _baseHitPoints = 10;

    private int _hitPoints;
    private int _maxHitPoints;
    private TimedEvent<int> _lastHealthDelta;
    private TimedEvent<EBuildingMedCentre> _rescuingMedCentre;
    private TimedEvent _invulnerabilityTimer;
    private int _invulnerableRef;
    private GenericTarget _hurtBy;
    private TimedEvent<int> _level;
    private ResourceItemCapped? _uncommittedXP;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;

    /// <summary>Raised with true on death, with false on revival.</summary>
    public event Action<bool>? OnDeath;

    public int HitPoints => _hitPoints;
    public int MaxHitPoints => _maxHitPoints;
    public int LastHitPointDelta => _lastHealthDelta.Value;
    public float TimeSinceHitPointChange => _lastHealthDelta.TimeSinceEvent;

    public bool IsDead => _hitPoints <= 0;
    public int Level => _level.Value;

    /// <summary>True when zombies may choose the soldier as their target.</summary>
    public bool IsTargetable => _invulnerableRef <= 0;

    /// <summary>Why the soldier was hurt last, in words for the player.</summary>
    public string Trouble => _hurtBy.Component is ETurret or EBloomSporePlant ? $"Too near to a {_hurtBy.Component.Name}"
        : Squad is { DisableAutoAttack: true } ? "Autofire is out" : "Too many sleepers out there";

    /// <summary>The experience on the way to the next level.</summary>
    public ResourceItemCapped UncommittedXP => _uncommittedXP ??= Get<ResourceItemCapped>() ?? SceneObject.Add<ResourceItemCapped>();

    public float GetTimeSinceTookDamage() => _lastHealthDelta.Value < 0 ? _lastHealthDelta.TimeSinceEvent : float.MaxValue;

    public void DeltaHitPoints(int amount)
    {
        if (amount < 0)
        {
            World?.MonoEffects?.BeginFlash(this, HurtFlash, 1, FlashDuration);
            Animator?.SetTrigger(HurtHash);
        }
        // Any healing makes a fallen soldier get up here. A soldier whom a drone brings home gets up there instead.
        else if (IsDead && !_rescuingMedCentre.IsSet)
        {
            ComeToOthers();
        }
        _lastHealthDelta.Set(amount);
        var wasDead = IsDead;
        _hitPoints += amount;
        if (IsDead == wasDead)
            return;
        if (IsDead)
            _hitPoints = 0;
        NotifyDeath(IsDead);
    }

    public string? Refusal =>
        IsDead ? $"{Name} has nodded off. Up again in {MathF.Ceiling(MathF.Max(RespawnDuration - TimeSinceHitPointChange, 1)):0} s." : null;

    public void ForceFullHP() => DeltaHitPoints(_maxHitPoints - _hitPoints);

    /// <summary>Sets the tea tent that fetches the soldier; until it lets go of him (null) he does not get up by himself.</summary>
    public void RegisterRescueSource(EBuildingMedCentre? source)
    {
        if (source is null)
            _rescuingMedCentre.Clear();
        else
            _rescuingMedCentre.Set(source);
    }

    /// <summary>
    /// Keeps zombies from choosing the soldier as their target, until each caller that switched this on has switched it off.
    /// </summary>
    public void RegisterInvlunerable(bool enable)
    {
        _invulnerableRef += enable ? 1 : -1;
        UpdateZombieTarget();
    }

    /// <summary>Does the same as <see cref="RegisterInvlunerable"/>, and highlights the soldier.</summary>
    public void RegisterTimedInvlunerable(bool enable)
    {
        RegisterInvlunerable(enable);
        SetHighlight(enable ? InvulnerableHighlight : default);
    }

    /// <summary>Makes the soldier invulnerable for that many seconds from now; a negative number ends it at once.</summary>
    public void SetTimedInvulnerability(float seconds)
    {
        if (_invulnerabilityTimer.IsSet)
            RegisterTimedInvlunerable(false);
        _invulnerabilityTimer.SetEventTime(TimedEvent.Clock + seconds, seconds > 0);
        if (_invulnerabilityTimer.IsSet)
            RegisterTimedInvlunerable(true);
    }

    public void SetLevel(int level)
    {
        _level.Set(level);
        UncommittedXP.ForceSetCapacity(level * LevelXP + FirstLevelXP);
    }

    /// <summary>Raises the level by one and gives the player a gem. Called once the player has seen the counter fill.</summary>
    public void LevelUp()
    {
        SetLevel(Level + 1);
        Play?.Deliver(new ResourceSet(Play.PremiumResource, 1));
        UncommittedXP.SetAmount(0);
    }

    public void NotifyKillZombie(uint zombieId)
    {
        UncommittedXP.Deliver(1);
        Sound_KillZombie.Begin().SetPosition(Position).Play();
    }

    private void NotifyDeath(bool isDead)
    {
        Animator?.SetBool(DeadHash, isDead);
        UpdateZombieTarget();
        OnDeath?.Invoke(isDead);
        Play?.FollowSquad();
        if (!isDead)
        {
            _rescuingMedCentre.Clear();
            return;
        }
        // A fallen soldier has no order and no target.
        SetTask(null);
        currentTarget.Clear();
        // The squad stops when the hero falls: it does not go on without him, nor back into the danger unless the player sends it again.
        if (Squad is { Vehicle: null, Tasks: not [TaskTwinStick, ..] } squad && (squad.IsDown || ReferenceEquals(World?.Soldier, this)))
            squad.ClearTasks();
        TellIfUnseen();
    }

    /// <summary>
    /// Shows a notice when the player does not see the soldier fall. Out in the land the hero's fall is in view and needs none. While the
    /// player looks at a base, the notice that the squad falls back tells of a soldier outside.
    /// </summary>
    private void TellIfUnseen()
    {
        if (Squad is null || Game.Instance?.PlayUI is not { } hud)
            return;
        var isUnseen = hud.GetActiveStableComponent() is BaseSegment seen
            ? StandingInSegment is { IsPowered: true } home && !ReferenceEquals(home, seen)
            : hud.ViewMode == UIPlay.ViewModes.Map || hud.ViewMode == UIPlay.ViewModes.Explore && !ReferenceEquals(World?.Soldier, this);
        if (isUnseen)
            hud.ShowNotice(
                $"{Name} has nodded off", $"{Trouble}. Up again in {RespawnDuration:0} s.", null, () => IsDead);
    }

    /// <summary>
    /// Adapts the hit points to the strength that was bought. A living soldier gains them at once; a dead one stays dead.
    /// </summary>
    private void UpdateHPStrength()
    {
        var factor = Play?.Store_Inventory is { } inventory ? inventory.State.StrengthFactor : 1;
        var most = (int)MathF.Round(_baseHitPoints * factor);
        if (most == _maxHitPoints)
            return;
        if (!IsDead)
            _hitPoints = Math.Max(_hitPoints, _hitPoints + most - _maxHitPoints);
        _maxHitPoints = most;
    }

    private void UpdateRecovery()
    {
        if (_invulnerabilityTimer.IsSet && _invulnerabilityTimer.TimeSinceEvent >= 0)
            SetTimedInvulnerability(-1);
        if (IsDead)
        {
            if (!_rescuingMedCentre.IsSet && _lastHealthDelta.TimeSinceEvent > RespawnDuration)
                ForceRespawn();
            return;
        }
        var missing = _maxHitPoints - _hitPoints;
        if (missing <= 0)
            return;
        var delay = _lastHealthDelta.Value < 0 ? Configuration.RegenDelay : 0;
        var interval = Configuration.RegenInterval;
        if (StandingInSegment is { } segment)
        {
            if (segment.StoreContext is { } store)
            {
                delay *= store.State.HealIntervalFactor;
                interval *= store.State.HealIntervalFactor;
            }
            else
            {
                interval = Configuration.RegenIntervalInBase;
            }
        }
        var healed = interval > 0 ? _lastHealthDelta.GetFrameTicks(interval, delay)
            : _lastHealthDelta.TimeSinceEvent > delay ? missing : 0;
        if (healed > 0)
            DeltaHitPoints(Math.Min(healed, missing));
    }
}
