namespace Kelmora;

/// <summary>Takes damage in a way of its own.</summary>
public interface IEntityDamageable
{
    void IssueDamage(in DamageEvent damage);
}
