using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Bases;

// The bursts of a turret, and the damage of its shots.
public partial class ETurret
{
    private const float AimlessDistance = 20;

    private TimedEvent _shootBegin;
    private TimedEvent<ShootEffect.Instance> _lastShot;
    private ShootInterceptor? _interceptor;
    private int _shotId;

    public bool GetIsShootActive() => _lastShot.Value is { } shot && Clock.Time < shot.EndTime;

    /// <summary>The number of shots that a turret has fired after so many seconds of shooting.</summary>
    public int GetShotId(float time)
    {
        var cycle = Floor(time / ShootInterval);
        var shot = Floor((time - cycle * ShootInterval) / BurstInterval);
        return unchecked(Math.Min(shot + 1, Burst) + cycle * Burst);

        static int Floor(float value) => float.IsFinite(value) ? (int)MathF.Floor(value) : int.MinValue;
    }

    /// <summary>Fires at the target, or straight ahead when there is none.</summary>
    public void BeginShoot(Transform pivot) => BeginShoot(pivot,
        (_target.IsSet ? _target.Value.TryGetWorldPosition() : null) ?? pivot.Position + pivot.Forward * AimlessDistance);

    public void BeginShoot(Transform pivot, Vector3 target)
    {
        if (ShootEffect is not null)
            BeginShoot(ShootEffect, pivot, target);
    }

    protected void BeginShoot(ShootEffect effect, Transform pivot, Vector3 target)
    {
        _interceptor ??= new(this);
        _interceptor.LevelConfig = GetLevelConfiguration();
        var shot = effect.BeginEffect(new(pivot.Position, pivot.Rotation), target, _interceptor);
        shot.DamageMask = IsHostile ? GenericTarget.TargetTypes.Player : GenericTarget.TargetTypes.AllEnemy;
        _lastShot.Set(shot);
    }

    private bool TrackAndShoot()
    {
        if (!UpdateTracking(_target) || (ShootEffect is SE_Ray && GetIsShootActive()))
            return false;
        if (ShootEffect is not null && StepCycle())
            Fire();
        return true;
    }

    /// <summary>Moves the cycle of shots on. True when a shot is due: the first one, or the next one of a cycle.</summary>
    private bool StepCycle()
    {
        var late = _shootBegin.IsSet ? _shootBegin.TimeSinceEvent - ShootInterval : 0;
        var isFirst = !_shootBegin.IsSet || late >= 0;
        // The time by which a frame went beyond the end of a cycle counts for the next, so that slow machines shoot as often.
        if (isFirst)
            _shootBegin.SetEventTime(Clock.Time - (late < Clock.FrameTime ? late : 0), true);
        // Compares the numbers of shots, because times differ slightly between frames.
        var last = _shotId;
        _shotId = GetShotId(_shootBegin.TimeSinceEvent);
        return isFirst || _shotId != last;
    }

    /// <summary>Begins a shot. With an animation, the shot is fired at the moment that the animation marks.</summary>
    private void Fire()
    {
        if (AnimHelper is not null && AnimHelper.TriggerShoot())
            return;
        if (Animator is not null)
            Animator.Play("Shoot");
        else
            BeginShoot(GetAimPivot(), _target.Value.GetWorldPosition());
    }

    /// <summary>Lets a beam follow the barrel.</summary>
    private void LeadBeam()
    {
        if (_lastShot.Value is not SE_Ray.BulletInstance beam)
            return;
        var pivot = AnimHelper?.GetShootPivot(0) ?? GetAimPivot();
        beam.InitialSource = pivot.Position;
        beam.InitialFacing = pivot.Rotation;
    }

    /// <summary>The damage of one shot, and the seconds until the next. A beam hits its target several times.</summary>
    public (int Damage, float Interval) GetShot(in TurretType.LevelConfiguration level) => ShootEffect is SE_Ray beam
        ? ((int)MathF.Round(level.HitDamage * beam.HitsPerShot), ShootInterval)
        : (level.HitDamage, level.ShootInterval);

    /// <summary>Works out the hits and the damage of a turret's shots.</summary>
    private sealed class ShootInterceptor(ETurret turret) : IShootHitIntercept
    {
        /// <summary>The values of the turret's level when the last shot began.</summary>
        public TurretType.LevelConfiguration LevelConfig;

        public bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit)
        {
            hit = ShootHit.None;
            return turret.IsAlive() && turret.World is not null && turret._target.IsSet
                && effect.RaycastTarget(turret._target.Value, index, ray, out hit);
        }

        public void InterceptHit(ShootEffect effect, int index, in ShootHit hit)
        {
            if (!turret.IsAlive() || turret.World is null)
                return;
            // The bonus of the base can add a fraction of a point, which is rounded up or down by chance.
            var damage = (int)(LevelConfig.HitDamage * (1 + (turret.Segment?.GetLevelConfiguration()?.TurretBonusDamage ?? 0)) + Chance.Float());
            if (turret.Segment?.StoreContext is { } store
                && Chance.Float() < store.State.CritDamageChance + (turret.Play?.Store_Play?.State.TurretCritDamageChance ?? 0))
                damage *= 2;
            if (hit.Repeat >= 2)
                damage *= hit.Repeat;
            var shot = effect.GetInstance(index);
            var force = effect.GetInstanceDirection(shot, Clock.Time);
            effect.IssueDamage(hit.Target, new DamageEvent(damage, hit.Position, force, turret), shot.DamageMask);
        }
    }
}
