using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Bases;

// What a turret does in each step of the world: it looks for a target, aims, shoots and earns.
public partial class ETurret
{
    private const float SwingDuration = 0.5f;
    private const float AlignedEnough = 0.99f;
    private const float IdleWindow = 3;
    private const float RestAfterTarget = 1;
    private const float IncomeHeight = 1.5f;
    private const float DrillSpeed = -250;

    // Seconds between searches while no target is near. Each turret adds a little by chance, so that they don't search all at
    // once.
    private const float SearchPause = 0.1f;

    private static readonly Vector3 RestingLook = new(0, -0.6f, 0.8f);

    private const int Moving = -1, Resting = -2;

    // The idle look that the head has arrived at, named by the second in which the look began, or one of the two above.
    private int _settledLook = Moving;

    private TimedEvent<GenericTarget> _target;
    private float _nextSearch;

    public TimedEvent<GenericTarget> Target => _target;

    public Transform GetAimPivot() => AimPivot ?? Transform;

    public virtual void Step(in WorldTime time)
    {
        MonoEntityExt.UpdateHPBar(this, ref _healthBar, BarPlace);
        var level = GetLevelConfiguration();
        ChooseTarget(level.Range);
        var isTracking = false;
        // Hostile turrets need no power from the base.
        if (!IsPowered && !IsHostile)
        {
            Rest();
        }
        else if (_target.IsSet)
        {
            isTracking = TrackAndShoot();
            _settledLook = Moving;
        }
        else
        {
            LookAround();
        }
        LeadBeam();
        if (AnimHelper is { IsPlayable: true })
            AnimHelper.SetTrackingState(isTracking);
        else if (_trackingHash != 0)
            Animator!.SetBool(_trackingHash, isTracking);
        Earn(level, time);
        SpinDrill();
    }

    /// <summary>Turns the barrel to a direction in the turret's own space.</summary>
    public void ApplyLook(Vector3 look, float amount) => RequireAimHelper().ApplyLook(YawPivots, PitchPivots, look, amount);

    /// <summary>Turns the barrel towards the target. True once it points there.</summary>
    public virtual bool UpdateTracking(in TimedEvent<GenericTarget> target)
    {
        var amount = Easing.StatefulPowerInOut(target.TimeSinceEvent, Clock.FrameTime, SwingDuration);
        var direction = (target.Value.GetWorldPosition() - GetAimPivot().Position).Unit();
        ApplyLook(Transform.DirectionToLocal(direction).Unit(), amount);
        return amount >= AlignedEnough;
    }

    public ResourceSet GetIncomePerMinute()
    {
        var level = GetLevelConfiguration();
        var income = level.Income;
        if (income.Amount > 0)
            income = income with { Amount = Math.Round(income.Amount * TimeSpan.SecondsPerMinute / level.IncomeInterval) };
        return ModifyIncome(income, enableJitter: false);
    }

    public new virtual ResourceSet ModifyIncome(ResourceSet income, bool enableJitter) =>
        Play?.ModifyIncome(income, enableJitter, Segment) ?? income;

    private void ChooseTarget(int range)
    {
        if (IsDisabled)
        {
            SetTarget(GenericTarget.None);
        }
        else if (IsHostile)
        {
            SetTarget(FindSoldier(range));
        }
        else if (IsPowered)
        {
            TargetingHelper.ValidateTarget(ref _target, Transform, range);
            if (_target.IsSet || range <= 0 || World is null || Clock.Time < _nextSearch)
                return;
            SetTarget(TargetingHelper.FindNearestTarget(World, Position, range, includeNonAggro: false, includeIdle: true));
            if (!_target.IsSet)
                _nextSearch = Clock.Time + SearchPause * (1 + Chance.Float());
        }
        else
        {
            SetTarget(GenericTarget.None);
        }
    }

    /// <summary>The last soldier of the squad who is in range. Fallen soldiers are no targets.</summary>
    private GenericTarget FindSoldier(int range)
    {
        var found = GenericTarget.None;
        if (World?.Squad is { } squad)
            for (var i = 0; i < squad.Soldiers.Count; i++)
                if (!squad.Soldiers[i].IsDead && Vector3.DistanceSquared(squad.Soldiers[i].Position, Position) < range * range)
                    found = squad.Soldiers[i];
        return found;
    }

    private void SetTarget(GenericTarget target)
    {
        if (!target.IsValid)
        {
            if (_target.IsSet)
                _target.Clear();
        }
        else if (!_target.IsSet || _target.Value != target)
        {
            _target.Set(target);
        }
    }

    /// <summary>
    /// Turns the head while there is no target: every three seconds to another direction. The directions differ between turrets.
    /// </summary>
    protected virtual void LookAround()
    {
        // A beam would swing along, so the head waits for its end.
        var sinceShot = Clock.Time - ((_lastShot.Value as SE_Ray.BulletInstance)?.EndTime ?? float.MinValue);
        var time = MathF.Min(MathF.Min(TimeSincePowered, _target.TimeSinceEvent - RestAfterTarget), sinceShot);
        if (!(time > 0))
            return;
        var window = (int)Math.Clamp(MathF.Floor(time / IdleWindow) * IdleWindow, 0, int.MaxValue);
        if (window == _settledLook)
            return;
        var seed = (uint)window ^ BitConverter.SingleToUInt32Bits(PowerTime)
            ^ BitConverter.SingleToUInt32Bits(_target.EventTime) ^ (uint)SceneObject.InstanceId;
        var state = RandomSequence.Step(RandomSequence.Hash(seed + 62));
        var delay = RandomSequence.ToFraction(state);
        var amount = Easing.StatefulPowerInOut(time - (window + delay), Clock.FrameTime, SwingDuration);
        if (amount <= 0)
            return;
        var (sin, cos) = MathF.SinCos(RandomSequence.ToFraction(RandomSequence.Step(state)) * MathF.Tau);
        var right = Transform.Right;
        var forward = Transform.Forward;
        var look = new Vector2(right.X, right.Z) * IdleLookBias.X + new Vector2(cos, sin) + new Vector2(forward.X, forward.Z) * IdleLookBias.Y;
        ApplyLook(new(look.X, 0, look.Y), amount);
        _settledLook = amount >= 1 ? window : Moving;
    }

    /// <summary>Lets the head of a turret without power hang down.</summary>
    private void Rest()
    {
        if (_settledLook == Resting)
            return;
        ApplyLook(RestingLook, 1);
        _settledLook = Resting;
    }

    private void Earn(in TurretType.LevelConfiguration level, in WorldTime time)
    {
        if (!IsPowered || IsDisabled || level.Income.IsNone || Play is not { } play)
            return;
        var payments = (Segment?.GetPaidTime(time) ?? time).GetTicks(level.IncomeInterval, 0);
        if (payments == 0)
            return;
        var income = ModifyIncome(level.Income * payments, enableJitter: true);
        if (income.Amount == 0)
            return;
        if (play.IsLoaded)
            World?.Effects?.CreateIncomeDisplay(Position + new Vector3(0, IncomeHeight / Type!.DisplayScale, 0), income);
        play.Deliver(income);
        if (time.IsBackground)
            play.NotifyIdleIncome(income, Segment);
    }

    private void SpinDrill()
    {
        if (DrillModel is null)
            return;
        var isMoving = Slottable.Animation != EntitySlottable.Animations.None || BeingDragged.IsSet;
        if (DrillModel.SceneObject.Active != isMoving)
            DrillModel.SceneObject.Active = isMoving;
        if (isMoving)
            DrillModel.LocalRotation = Turn.About(Vector3.UnitY, Clock.Time * DrillSpeed % 360);
    }
}
