using Kelmora.Foundation;

namespace Kelmora.Bases;

// How a base changes its mode, and in which order listeners are told.
public sealed partial class BaseSegment
{
    private static readonly string[] PoweredTag = ["Powered"], DisabledTag = ["Disabled"], HostileTag = ["Hostile"];

    private TimedEvent<Modes> _mode;
    private TimedEvent<int> _level;
    private int _holds;
    private bool _isAskedToUpdate;

    /// <summary>Raised with the base, its old mode and its new one.</summary>
    public event Action<BaseSegment, Modes, Modes>? OnModeChanged;

    /// <summary>Raised with the base, its old level and its new one.</summary>
    public event Action<BaseSegment, int, int>? OnLevelChanged;

    public Modes Mode => _mode.Value;
    public float TimeSinceMode => _mode.TimeSinceEvent;

    /// <summary>True when the base already had its mode in the saved game.</summary>
    public bool IsModeLoaded { get; private set; }

    public int Level => _level.Value;

    /// <summary>True when the base has its last level.</summary>
    public bool IsGrown => Level + 1 >= LevelCount;

    public bool IsPowered => GetIsPowered(Mode);
    public bool IsHostile => GetIsHostile(Mode);

    /// <summary>
    /// The level of the base, or -1 while the base has no power. Slots and beacons compare their required level with it.
    /// </summary>
    public int PoweredLevel => IsPowered ? Level : NoLevel;

    private bool HasSource => PowerSource is null || PowerSource.IsActivated;

    /// <summary>Sets the mode. Setting the same mode again repeats its effects.</summary>
    public void SetMode(Modes newMode)
    {
        var old = Mode;
        if (old == Modes.Triggered)
        {
            PowerSource?.RegisterListener(this, false);
            foreach (var activator in Activators)
                activator.SetBuildableState(false);
        }
        _mode.Set(newMode);
        IsModeLoaded = World?.Play is not { IsLoaded: true };
        var isPowered = GetIsPowered(newMode);
        if (isPowered != GetIsPowered(old))
        {
            RegisterIsPowered(isPowered);
            Tell(Structures, (Source: this, isPowered), static (structure, change) => structure.NotifyPowered(change.Source, change.isPowered));
        }
        if (newMode == Modes.Triggered)
            PowerSource?.RegisterListener(this, true);
        if (newMode == Modes.Disabled && GetIsPowered(old))
            World?.Play?.DialogueManager?.NotifyBaseDeactivated(this);
        if (newMode == Modes.Activated)
            Wake();
        World?.NotifyStateChanged(this, old, newMode);
        OnModeChanged.Each(listener => listener(this, old, newMode));
        if (_onMode is not null)
            WatcherList.Tell(_onMode, (Source: this, old, newMode),
                static (listener, change) => listener.NotifySegmentMode(change.Source, change.old, change.newMode));
        Tell(Structures, (old, newMode), static (structure, change) => structure.NotifyBaseMode(change.old, change.newMode));
        if (Configuration.WriteStateVariables)
        {
            WriteTag(Modes.Activated, PoweredTag, old);
            WriteTag(Modes.Disabled, DisabledTag, old);
            WriteTag(Modes.Hostile, HostileTag, old);
        }
        if (newMode == Modes.Activated && !IsModeLoaded)
            Game.Instance?.SaveSoon();
        if (!_update.IsValid && World?.Play is { } play)
            _update = play.OnUpdate.Register(0, this);
    }

    /// <summary>Lights the base when a turret is brought to it, as if soldiers had built its beacons.</summary>
    public void LightFromAfar()
    {
        SetMode(Modes.Activated);
        foreach (var activator in Activators)
        {
            activator.RestoreBuilt(true);
            // The sleepers of a dark base would strike down its new beacon at once, before a turret stands there.
            activator.SendCrowdHome();
        }
        Game.Instance?.PlayUI?.ShowBaseActivated(this);
    }

    /// <summary>
    /// Checks again whether the base has to change its mode. During a hold, the check waits until the hold ends.
    /// </summary>
    public void UpdateState()
    {
        if (_holds > 0 || World is null)
        {
            _isAskedToUpdate = true;
            return;
        }
        if (Mode == Modes.Hostile && !HasHostileTurret())
            SetMode(Modes.Disabled);
        if (Mode is not (Modes.Disabled or Modes.Triggered))
            return;
        var next = !IsEveryActivatorBuilt() ? Modes.Disabled : HasSource ? Modes.Activated : Modes.Triggered;
        if (next == Mode)
            return;
        SetMode(next);
        if (next == Modes.Triggered && World.Play is { IsLoaded: true })
            Game.Instance?.PlayUI?.ShowBeaconUnfed(this);
    }

    /// <summary>Keeps the base from checking its mode until the hold is disposed, because entities arrive one by one.</summary>
    public StateHold HoldState() => new(this);

    public readonly struct StateHold : IDisposable
    {
        private readonly BaseSegment? _segment;

        internal StateHold(BaseSegment segment)
        {
            _segment = segment;
            segment._holds++;
        }

        public void Dispose()
        {
            if (_segment is null || --_segment._holds > 0 || !_segment._isAskedToUpdate)
                return;
            _segment._isAskedToUpdate = false;
            _segment.UpdateState();
        }
    }

    public void SetLevel(int level)
    {
        var old = Level;
        if (level == old)
            return;
        if (IsPowered)
            RegisterIsPowered(false);
        _level.Set(level);
        if (IsPowered)
            RegisterIsPowered(true);
        OnLevelChanged.Each(listener => listener(this, old, level));
        TellLevel(_onLevel, old, level);
        if (IsPowered)
            TellLevel(_onPoweredLevel, old, level);
    }

    float IEntityUpgradable.GetDuration(int itemId) =>
        itemId + 1 >= 0 && itemId + 1 < LevelConfigurations.Length ? LevelConfigurations[itemId + 1].UpgradeDuration : 30 * (itemId + 1);

    void IEntityUpgradable.RegisterUpgrade(int itemId, bool enable)
    {
        foreach (var activator in Activators)
            activator.SetUpgradingState(enable);
    }

    void IEntityUpgradable.NotifyComplete(int itemId) => SetLevel(Level + 1);

    private void Wake()
    {
        var dialogue = World?.Play?.DialogueManager;
        if (_activatable.SetActivated(true, isUserAction: true))
            dialogue?.NotifyBaseActivated(this);
        else
            dialogue?.NotifyBaseReactivated(this);
        if (Configuration.EnableLure)
            Lure(WakingLure);
        if (Configuration.ConstructFencesOnActivation)
            Tell(Fences, this, static (fence, _) =>
            {
                if (!fence.Construction.IsComplete)
                    fence.Construction.ForceBuildPoints();
            });
    }

    private void RegisterIsPowered(bool powered)
    {
        if (Level >= 0 && Level < LevelConfigurations.Length)
            World?.PassiveIncome?.RegisterIncomePerMinute(this, LevelConfigurations[Level].PassiveIncomePerMinute, powered);
        if (_onPowered is not null)
            WatcherList.Tell(_onPowered, (Source: this, powered), static (listener, change) => listener.NotifyPowered(change.Source, change.powered));
        if (Level >= 0)
            TellLevel(_onPoweredLevel, powered ? NoLevel : Level, powered ? Level : NoLevel);
    }

    /// <summary>Sets or clears a tag that scripts read when a mode begins or ends.</summary>
    private void WriteTag(Modes mode, string[] tag, Modes old)
    {
        if (Mode == mode != (old == mode))
            World?.VariablesSystem?.RegisterTags(this, tag, enable: Mode == mode, deregisterIfEmpty: false);
    }

    private bool IsEveryActivatorBuilt()
    {
        foreach (var activator in Activators)
            if (!activator.Construction.IsComplete)
                return false;
        return Activators.Length > 0;
    }

    private bool HasHostileTurret()
    {
        foreach (var structure in Structures)
            if (structure is ETurret { IsHostile: true })
                return true;
        return false;
    }
}
