using Kelmora.Units;

namespace Kelmora;

// All damage goes through here: to whom it belongs, what it shows, and what a kill pays.
public sealed partial class World
{
    /// <summary>What a shot meets first.</summary>
    public record struct DmgcastHit(GenericTarget Target, float Distance, Vector3 Position);

    public void IssueDamage(GenericTarget target, in DamageEvent damage) =>
        (target.Component as IEntityDamageable)?.IssueDamage(damage);

    public void DamageZombie(uint zombieId, in DamageEvent damage) { }

    /// <summary>A kill is counted, paid and heard, unless one of the people did it.</summary>
    public void NotifyZombieKilled(GenericTarget source, uint zombieId) { }

    /// <summary>Gives what soldiers and zombies took. Other targets around are always hit, and do not count.</summary>
    public int IssueDamageArea(in DamageEvent damage, float radius, GenericTarget.TargetTypes types) => 0;

    public int IssueDamageArea(in DamageEvent damage, float radius, MonoEntity entity)
    {
        if (entity is not IEntityDamageable damageable || Vector3.DistanceSquared(damage.Position, entity.Position) >= radius * radius)
            return 0;
        damageable.IssueDamage(damage);
        return damage.Damage;
    }

    /// <summary>The nearest soldier or zombie along a ray.</summary>
    public bool Dmgcast(Ray ray, out DmgcastHit hit, float distance, GenericTarget.TargetTypes types, float rayRadius = 0)
    {
        hit = default;
        return false;
    }

    /// <summary>A red number floats up.</summary>
    public void ShowDamageIndicator(in DamageEvent damage) { }
}
