using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>The mega turret, of which a base has one. It is locked until the strongest turrets are fused into it.</summary>
public class ETurretMega : ETurret, IFuseModelNotify
{
    private const int Locked = -1;
    private const float UnlockPause = 3;
    private const float BeamTurn = 10;
    private const float StraightAhead = 0.001f;
    private const float AlignedBeam = 2;
    private const float Aligned = 0.99f;

    // Where the first light begins, in degrees from straight ahead, and how many degrees it goes along the horizon in a second.
    private const float FirstLook = -60;
    private const float FirstSweep = 14;
    private const float FirstLookEasing = 8;

    public ESlotBase[] RequiredSlots = [];
    public float IncomeModifier = 1;
    public AnimationClip? ClipLocked;
    public AnimationClip? ClipUnlocking;
    public AnimationClip? ClipIdle;
    public AudioClipBundle? Sound_Unlock;

    /// <summary>The beam that the turret throws along the horizon once, as soon as it is lit, or null.</summary>
    public ShootEffect? FirstLight;

    private TimedEvent _unlocking;
    private TimedEvent _firstLight;

    /// <summary>How many of the slots that charge the turret hold something.</summary>
    public int ChargeCount { get; private set; }

    public void LevelUp() => SetSelfLevel(SelfLevel + 1);

    public override void Initialise(MonoEntity? template)
    {
        StartAtLevel(Locked);
        base.Initialise(template);
    }

    public override bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance) => false;

    public override void ComputeBuildingState(out bool powered, out bool hostile)
    {
        base.ComputeBuildingState(out powered, out hostile);
        powered &= SelfLevel >= 0;
    }

    public override void UpdateBuildingState()
    {
        base.UpdateBuildingState();
        if (AnimHelper is { IsPlayable: true } || Animator is null)
            return;
        if (Animator.GetCurrentState(0).Tag != (IsPowered ? "Unlocked" : "Locked"))
            Animator.Play(IsPowered ? "Idle" : "Locked");
    }

    public override void SetSelfLevel(int level)
    {
        var wasLocked = SelfLevel < 0;
        base.SetSelfLevel(level);
        UpdateBuildingState();
        if (wasLocked && level >= 0 && Play is { IsLoaded: true })
            Sound_Unlock.Begin().SetPosition(Position).Play();
        if (AnimHelper is { IsPlayable: true })
            AnimHelper.PlayOverrideClip(level < 0 ? ClipLocked : ClipUnlocking);
    }

    public override void Step(in WorldTime time)
    {
        if (_unlocking.IsSet && _unlocking.TimeSinceEvent > UnlockPause)
            RegisterUnlocking(false);
        if (!GetIsShootActive())
            _firstLight.Clear();
        base.Step(time);
    }

    /// <summary>Turns slowly while the beam is on.</summary>
    public override bool UpdateTracking(in TimedEvent<GenericTarget> target)
    {
        if (!GetIsShootActive())
            return base.UpdateTracking(target);
        var pivot = GetAimPivot();
        var direction = Transform.DirectionToLocal((target.Value.GetWorldPosition() - pivot.Position).Unit());
        var forward = Transform.DirectionToLocal(pivot.Forward);
        var length = direction.Length() * forward.Length();
        var angle = length < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(direction, forward) / length, -1, 1)) / Scalar.ToRadians;
        var amount = angle <= StraightAhead ? 1 : Scalar.Clamp01(Clock.FrameTime * BeamTurn / angle);
        ApplyLook(direction.Unit(), amount);
        return amount >= Aligned || angle < AlignedBeam;
    }

    public override string? Refusal => SelfLevel >= 0 ? base.Refusal : FindPart() is { } part ? $"Still dark. Two {part.Name}s light it." : "Still dark.";

    public override ResourceSet ModifyIncome(ResourceSet income, bool enableJitter) =>
        base.ModifyIncome(income with { Amount = Math.Truncate(income.Amount * IncomeModifier) }, enableJitter);

    /// <summary>
    /// Called when a turret is fused into this one, at the beginning and at the end. The mega turret pauses meanwhile.
    /// </summary>
    public void RegisterFusing(TurretFuse fuser, bool fusing)
    {
        if (Animator is not null)
        {
            Animator.Evaluate(0);
            Animator.Play(fusing ? "Locked" : "Unlock");
        }
        RegisterUnlocking(true);
        if (fusing || FirstLight is null || World is not { } world)
            return;
        _firstLight.Set();
        BeginShoot(FirstLight.RequireMutableInstance(world), GetAimPivot(), GetAimPivot().PointToWorld(Vector3.UnitZ));
    }

    /// <summary>Begins or ends the pause after unlocking. Beginning it again starts the time anew.</summary>
    public void RegisterUnlocking(bool enable)
    {
        if (_unlocking.IsSet)
            RegisterDisable(false);
        _unlocking.Set(enable);
        if (enable)
            RegisterDisable(true);
    }

    /// <summary>
    /// Turns the head to where the first light begins while the turret is being lit, and then leads that light along the horizon.
    /// </summary>
    protected override void LookAround()
    {
        if (!_unlocking.IsSet && !_firstLight.IsSet)
        {
            base.LookAround();
            return;
        }
        var sweep = _firstLight.IsSet ? FirstSweep * _firstLight.TimeSinceEvent : 0;
        ApplyLook(Turn.Euler(0, FirstLook + sweep, 0).Rotate(Vector3.UnitZ), Scalar.Clamp01(FirstLookEasing * Clock.FrameTime));
    }

    /// <summary>The kind of turret that is fused into the mega turret.</summary>
    private EBuilding? FindPart()
    {
        foreach (var kind in Play?.TurretTypes ?? [])
            if (kind is ETurret { Type.NextUpgrade.Type.BaseLevel: var level } && level == Type?.BaseLevel)
                return kind;
        return null;
    }

    public void RegisterCharge(ESlotChargeMT slot, bool enable)
    {
        ChargeCount += enable ? 1 : -1;
        UpdateBuildingState();
    }
}
