using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Everything that can be damaged and is neither a soldier nor a zombie, such as the beasts.</summary>
public sealed class TargetablesSystem : Component
{
    private readonly List<IEntityDamageable> _damageables = [];

    public IReadOnlyList<IEntityDamageable> Damageables => _damageables;

    public void Register(IEntityDamageable damageable, bool enable) => _damageables.AddRemove(damageable, enable);

    /// <summary>
    /// The nearest thing that can be damaged, or null when none is within the range. Of equally near ones, the
    /// last that was registered.
    /// </summary>
    public IEntityDamageable? GetNearestDamageable(Vector3 position, float maxRange)
    {
        IEntityDamageable? nearest = null;
        var limit = maxRange * maxRange;
        foreach (var damageable in _damageables)
        {
            if (damageable is not Component component || !component.IsAlive())
                continue;
            var distance = Vector3.DistanceSquared(component.Transform.Position, position);
            if (distance > limit)
                continue;
            (nearest, limit) = (damageable, distance);
        }
        return nearest;
    }

    /// <summary>Damages everything within the radius once, even when some of it is destroyed by that.</summary>
    internal void IssueDamageArea(World world, in DamageEvent damage, float radius) =>
        WatcherList.Tell(_damageables, (World: world, Damage: damage, Radius: radius), static (damageable, blast) =>
        {
            if (damageable is MonoEntity entity && entity.IsAlive())
                blast.World.IssueDamageArea(blast.Damage, blast.Radius, entity);
        });
}
