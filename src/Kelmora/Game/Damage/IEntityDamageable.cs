namespace Kelmora;

/// <summary>An entity that can take damage.</summary>
public interface IEntityDamageable
{
    void IssueDamage(in DamageEvent damage);
}
