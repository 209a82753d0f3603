using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>A weapon in somebody's hands: it knows where its muzzle is, and fires from there.</summary>
[StandIn]
public sealed class ModelBoundWeapon(EI_Weapon weapon, CustomizableItem visuals, ShootEffect? shootEffect, CustomizablePart.TransformItem firePivot) : IDisposable
{
    public EI_Weapon Weapon { get; } = weapon;
    public CustomizableItem Visuals { get; } = visuals;
    public ShootEffect? ShootEffect { get; } = shootEffect;
    public CustomizablePart.TransformItem FirePivot { get; } = firePivot;

    public void PerformMelee(GenericTarget target, MonoEntity? source)
    {
    }

    public void Dispose() { }
}
