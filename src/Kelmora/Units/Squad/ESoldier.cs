using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.Store;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>
/// A soldier of the squad; the first one is the hero. He carries out one order at a time, shoots by himself at what
/// comes near, falls when he is hurt too much, and is back after a minute.
/// </summary>
public sealed partial class ESoldier : EUnit, ICameraOnUpdate, IEntityBindable, IShootHitIntercept, IEntityLevel,
    IEntityAnimatable, IEntityHitPoints, IEntityDamageable, IEntityDeltaHitPoints, IZombieTarget, IEntityRescuable,
    IEntityTaskable, ISerializable, IEntityHostility, IDialogueHelper, IShootEvents, IEntityDraggable, IEntityCustomUI,
    IEntityWithStore, IInstructionCompiler, IEntityInteractor, IRefusing
{
    public const float RespawnDuration = 60;
    public const float RespawnInvulDuration = 3;

    /// <summary>The layers of the slots at which the soldier may work.</summary>
    public int InteractableMask;

    public ConfigurationData Configuration = ConfigurationData.Default;
    public float AutoAttackRange = 12;
    public float Speed = 3;

    /// <summary>The least seconds between two times that the soldier throws off a clinging zombie; negative switches that off.</summary>
    public float KnockbackCooldown = -1;

    /// <summary>The panel shown for the soldier in place of the usual one.</summary>
    public CrossSceneReference<UICommandPanel>? UIStatsPanel;

    public AudioClipBundle? Sound_KillZombie;

    /// <summary>Played when a zombie strikes the soldier.</summary>
    public AudioClipBundle? Sound_Hit;

    /// <summary>May change what the soldier does in a frame, after he has decided.</summary>
    [NotAuthored] public FrameHook? ProcessState;

    private TimedEvent<Task> _resolvedTask;
    private int _uncontrollableRef;

    public delegate void FrameHook(ESoldier soldier, ref FrameState state);

    /// <summary>How fast the soldier heals; all times in seconds.</summary>
    public record struct ConfigurationData(float RegenDelay, float RegenInterval, float RegenIntervalInBase)
    {
        public static ConfigurationData Default => new(10, 5, 1);
    }

    /// <summary>What the soldier does in this frame.</summary>
    public record struct FrameState(bool AllowFacing, bool RequireLayer1, bool EnableShoot, bool EnableMelee)
    {
        public static FrameState Default => new() { AllowFacing = true };
    }

    public override float AimHeight => PersonHeight;

    /// <summary>The squad of the soldier; null for a soldier who belongs to no squad.</summary>
    public Squad? Squad { get; private set; }

    public Task? Task => _resolvedTask.Value;
    public float TimeSinceTask => _resolvedTask.TimeSinceEvent;

    /// <summary>True when the soldier is busy with no order. Sticks and keys that are let go leave theirs behind, which is none then.</summary>
    public bool IsIdle => Task is null or { State: Task.States.Cancelled } or TaskTwinStick { TwinStickUI: not { IsHeld: true } };

    public bool BeingDragged => ReferenceEquals(Task, TaskSoldierDrag.Instance);
    public bool IsGarrisoned => Container is IGarrisonTarget;

    /// <summary>True when the soldier chooses enemies by himself.</summary>
    public bool EnableAutoAttack =>
        Play is not { Configuration.DisableAutoAttack: true } && !(Squad.IsAlive() && Squad.DisableAutoAttack);

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        _hitPoints = _maxHitPoints = _baseHitPoints;
        UncommittedXP.ResetAmount();
        SetLevel(0);
    }

    public void SetTask(Task? task)
    {
        if (ReferenceEquals(task, Task))
            return;
        currentTarget = TaskTarget.None;
        var old = Task;
        _resolvedTask.Set(task);
        old?.RegisterSource(this, false);
        // The old order may have given the soldier another one on leaving.
        if (ReferenceEquals(task, Task))
            task?.RegisterSource(this, true);
    }

    public void RegisterTask(Task? task, bool enable) => task?.RegisterSource(this, enable);

    public void OverwriteTarget(TaskTarget target) => currentTarget = target;

    /// <summary>Keeps the soldier from obeying orders, until each caller that switched this on has switched it off.</summary>
    public void RegisterUncontrollable(bool enable) => _uncontrollableRef += enable ? 1 : -1;

    public override bool GetIsControllable() => _uncontrollableRef <= 0 && !IsDead && base.GetIsControllable();

    /// <summary>Hides a soldier who is inside something, unless he sits in a seat of a vehicle.</summary>
    public override int GetIsVisible() => IsGarrisoned && (Container as EVehicle)?.HasSeat(this) != true ? -1 : base.GetIsVisible();

    public void CameraUpdated(CameraManagerZombies manager) => UpdateVisibility();

    /// <summary>Adds an item to the soldier's look, or takes it away.</summary>
    public void WearItem(CustomizableItem item, bool enable)
    {
        if (!Customizations.IsAlive())
            return;
        if (!Customizations.IsClone)
            Customizations = Customizations.CloneSelf();
        using (var scope = Customizations.BeginScope())
            scope.AddRemove(item, enable);
        UpdateModel();
    }

    /// <summary>
    /// Puts the soldier at another place at once, beside those who are there. His way and his goal are dropped: they would lead him back to
    /// where he was.
    /// </summary>
    public void WarpToPosition(Vector3 position)
    {
        _walker.Release();
        currentTarget.ClearLocation();
        Transform.Position = position;
        if (FindRoom() is { } room)
            Transform.Position = room;
    }

    public bool IsPlayingAnimation(string name) => ActiveAnimator is { } animator && animator.GetLatestStateInfo(BodyLayer).Name == name;

    public void PlayAnimation(string name) => ActiveAnimator?.CrossFade(name, AnimationFade, BodyLayer);

    public string GetDlgTemplate() => "Soldier";

    uint IEntityWithStore.StoreMask => 0;
    StoreContext? IEntityWithStore.StoreContext => StoreManager.Instance.IsAlive() ? StoreManager.Instance.Default : null;

    public void ApplyUIOverride(ref UICommandPanel? panel)
    {
        if (UIStatsPanel is { IsValid: true } own)
            panel = own.ResolveObject() ?? panel;
    }

    public EntityFilter GetInteractableFilter() => new EntityFilter_Slot<ESlotSoldier>(InteractableMask);

    /// <summary>Always false: the player cannot pick up a soldier. Other code may still hang one from the player's hand.</summary>
    public bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance) => false;

    public void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable)
    {
        if (enable)
            SetTask(TaskSoldierDrag.Instance);
        else
            TaskSoldierFall.BeginFalling(this);
    }

    /// <summary>Recognises the word PlayAnimation and plays the state, but then throws: scripts cannot use it yet.</summary>
    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        var text = parser;
        if (!text.MatchArr("PlayAnimation", out var arguments))
            return default;
        PlayAnimation(arguments.TrimQuotes().TakeString());
        throw new NotImplementedException("PlayAnimation");
    }

    public Hostilities GetHostility(Component? source) => source switch
    {
        null => Hostilities.Indifferent,
        ESoldier => Hostilities.Friendly,
        EBuilding building => building.IsHostile ? Hostilities.Hostile : Hostilities.Friendly,
        ZSystem => Hostilities.Hostile,
        _ => Hostilities.Indifferent,
    };
}
