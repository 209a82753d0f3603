using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>A weapon in somebody's hands: it knows where its muzzle is, and fires from there.</summary>
public sealed class ModelBoundWeapon(EI_Weapon weapon, CustomizableItem visuals, ShootEffect? shootEffect, CustomizablePart.TransformItem firePivot) : IDisposable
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

    public void PerformShot(GenericTarget target, IShootHitIntercept? intercept)
    {
        if (!FirePivot.IsValid)
            Log.Error("A fire pivot is required to fire a weapon");
        else if (target.TryGetWorldPosition(0) is { } position)
            PerformShot(position, intercept);
        else
            PerformShot(FirePivot.Position + FirePivot.Forward * AimlessRange, null);
    }

    public void PerformShot(Vector3 point, IShootHitIntercept? intercept)
    {
        _lastShot.Set(point);
        _hasShot = true;
    }

    public void PerformMelee(GenericTarget target, MonoEntity? source)
    {
    }

    public void Dispose() { }
}
