using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Units;

// Wounds, death and what comes after; levels.
public sealed partial class ESoldier
{
    private const float FlashDuration = 0.4f;
    private const int FirstLevelXP = 15;
    private const int LevelXP = 5;

    private static readonly Color32 HurtFlash = new(76, 76, 76, 76);
    private static readonly Color32 InvulnerableHighlight = new(102, 102, 102, 102);
    private static readonly Vector3 HealthBarOffset = new(0, 1.8f, 0);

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

    /// <summary>True on death, false on revival.</summary>
    public event Action<bool>? OnDeath;

    public int HitPoints => _hitPoints;
    public int MaxHitPoints => _maxHitPoints;
    public int LastHitPointDelta => _lastHealthDelta.Value;
    public float TimeSinceHitPointChange => _lastHealthDelta.TimeSinceEvent;

    public bool IsDead => _hitPoints <= 0;
    public int Level => _level.Value;

    /// <summary>Whether zombies may choose it.</summary>
    public bool IsTargetable => _invulnerableRef <= 0;

    /// <summary>What it was that hurt him.</summary>
    public string Trouble => _hurtBy.Component is ETurret or EBloomSporePlant ? $"Too near to a {_hurtBy.Component.Name}" : "Too many sleepers out there";

    /// <summary>Experience on the way to the next level.</summary>
    public ResourceItemCapped UncommittedXP => _uncommittedXP ??= Get<ResourceItemCapped>() ?? SceneObject.Add<ResourceItemCapped>();

    public float GetTimeSinceTookDamage() => _lastHealthDelta.Value < 0 ? _lastHealthDelta.TimeSinceEvent : float.MaxValue;

    public void DeltaHitPoints(int amount)
    {
        if (amount < 0)
        {
            World?.MonoEffects?.BeginFlash(this, HurtFlash, 1, FlashDuration);
            Animator?.SetTrigger(HurtHash);
        }
        // Also for a cup of tea. Whom a drone brings home gets up there.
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

    /// <summary>While somebody fetches it, it does not rise by itself.</summary>
    public void RegisterRescueSource(EBuildingMedCentre? source)
    {
        if (source is null)
            _rescuingMedCentre.Clear();
        else
            _rescuingMedCentre.Set(source);
    }

    /// <summary>Counted: zombies cannot choose it until all who asked have let go.</summary>
    public void RegisterInvlunerable(bool enable)
    {
        _invulnerableRef += enable ? 1 : -1;
        UpdateZombieTarget();
    }

    /// <summary>The same, and seen.</summary>
    public void RegisterTimedInvlunerable(bool enable)
    {
        RegisterInvlunerable(enable);
        SetHighlight(enable ? InvulnerableHighlight : default);
    }

    /// <summary>Takes the place of one that runs; a negative time only ends that.</summary>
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

    /// <summary>The counter has filled before the player's eyes: a level more, and a gem.</summary>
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
        // Who lies there is at nothing, and aims at nobody.
        SetTask(null);
        currentTarget.Clear();
        // Nobody walks on without the hero, nor does anybody walk back into it, unless he is sent again.
        if (Squad is { Vehicle: null, Tasks: not [TaskTwinStick, ..] } squad && (squad.IsDown || ReferenceEquals(World?.Soldier, this)))
            squad.ClearTasks();
        TellWhoeverLooksElsewhere();
    }

    /// <summary>
    /// Out there everybody sees the hero fall, but not who walks behind him. Of who falls outside while the player looks at a base, the
    /// squad tells.
    /// </summary>
    private void TellWhoeverLooksElsewhere()
    {
        if (Squad is not null && Game.Instance?.PlayUI is { } hud && (hud.GetActiveStableComponent() is BaseSegment seen
            ? StandingInSegment is { IsPowered: true } home && !ReferenceEquals(home, seen)
            : hud.ViewMode == UIPlay.ViewModes.Map || hud.ViewMode == UIPlay.ViewModes.Explore && !ReferenceEquals(World?.Soldier, this)))
            hud.ShowNotice(
                $"{Name} has nodded off", $"{Trouble}. Up again in {RespawnDuration:0} s.", null, () => IsDead);
    }

    /// <summary>Brings hit points to what the bought strength allows. The living gain them at once; the dead stay dead.</summary>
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
