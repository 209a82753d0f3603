using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>A weapon in the hands of a figure: it knows where its muzzle is, and fires from there.</summary>
public sealed class ModelBoundWeapon(EI_Weapon weapon, CustomizableItem visuals, ShootEffect? shootEffect, CustomizablePart.TransformItem firePivot)
    : IDisposable
{
    private const float AimlessRange = 20;
    private const int MeleeDamage = 5;

    private TimedEvent<Vector3> _lastShot;
    private bool _hasShot;

    public EI_Weapon Weapon { get; } = weapon;
    public CustomizableItem Visuals { get; } = visuals;
    public ShootEffect? ShootEffect { get; } = shootEffect;
    public CustomizablePart.TransformItem FirePivot { get; } = firePivot;

    public float TimeSinceLastShot => _hasShot ? _lastShot.TimeSinceEvent : float.MaxValue;

    /// <summary>How many shots leave together with the next shot of the animation: a long frame holds several.</summary>
    public int ShotsDue { get; set; }

    public void PerformDueShots(GenericTarget target, IShootHitIntercept? intercept)
    {
        for (var left = Math.Max(ShotsDue, 1); left > 0; left--)
            PerformShot(target, intercept);
        ShotsDue = 0;
    }

    /// <summary>Fires at the target, or straight ahead when the target has no place.</summary>
    public void PerformShot(GenericTarget target, IShootHitIntercept? intercept)
    {
        if (!FirePivot.IsValid)
            Log.Error("A fire pivot is required to fire a weapon");
        else if (target.TryGetWorldPosition(0) is { } position)
            PerformShot(position, intercept);
        else
            PerformShot(FirePivot.Position + FirePivot.Forward * AimlessRange, null);
    }

    /// <summary>Fires at a point. A weapon held in hands never hurts the player's side.</summary>
    public void PerformShot(Vector3 point, IShootHitIntercept? intercept)
    {
        _lastShot.Set(point);
        _hasShot = true;
        if (!ShootEffect.IsAlive())
            return;
        var muzzle = FirePivot.Position;
        var shot = ShootEffect.BeginEffect(new MuzzlePose(muzzle, Turn.Look(point - muzzle)), point, intercept);
        shot.DamageMask &= ~(GenericTarget.TargetTypes.Player | GenericTarget.TargetTypes.PlayerAlly);
    }

    /// <summary>Strikes with the weapon itself, which throws a zombie back.</summary>
    public void PerformMelee(GenericTarget target, MonoEntity? source)
    {
        var goal = target.TryGetWorldPosition();
        var point = source is null ? goal ?? default : goal is { } at ? Vector3.Lerp(source.Position, at, 0.5f) : source.Position;
        var force = source is null ? default : ((point - source.Position) with { Y = 0 }).Unit();
        var world = source is null ? target.GetWorld() : source.World;
        if (target.IsValid)
            world?.IssueDamage(target, new DamageEvent(MeleeDamage, point, force, source));
        (target.Component as ZSystem)?.SetKnockback(target.Id);
        if (ShootEffect.IsAlive())
            ShootEffect.Sound_Melee.Begin().SetPosition(point).Play();
    }

    public void Dispose() { }
}
