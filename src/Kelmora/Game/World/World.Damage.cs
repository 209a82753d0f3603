using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora;

// All damage goes through these methods. They pass it to the target, show it, and pay for kills.
public sealed partial class World
{
    private const float SoldierRadius = 0.5f;
    private const float ZombieRadius = 0.8f;
    private const float IncomeHeight = 1.5f;
    private const float PushFactor = 0.1f;
    private const int MostShapes = 64;

    private readonly DamageNumbers _damageNumbers = new();

    /// <summary>The first thing that a shot hits.</summary>
    public record struct DmgcastHit(GenericTarget Target, float Distance, Vector3 Position);

    /// <summary>
    /// True for everything that the squad fights: things that can be damaged, and are neither friendly nor indifferent.
    /// </summary>
    public bool GetIsFoe(object? thing) =>
        thing is IEntityDamageable && (thing is not IEntityHostility other || other.GetHostility(Soldier) > Hostilities.Indifferent);

    public void IssueDamage(GenericTarget target, in DamageEvent damage)
    {
        if (target.Component is ZSystem)
        {
            DamageZombie(target.Id, damage);
            return;
        }
        ShowDamageIndicator(damage, target.Component);
        (target.Component as IEntityDamageable)?.IssueDamage(damage);
    }

    public void DamageZombie(uint zombieId, in DamageEvent damage)
    {
        if (ZombieSystem is not { } zombies)
            return;
        var result = zombies.DamageZombie(zombieId, damage.Damage);
        if (result == ZSystem.DamageResults.None)
            return;
        var index = zombies.Resolve(zombieId);
        if (index >= 0)
        {
            var zombie = zombies.Zombies[index];
            zombies.SetZombiePosition(index, ref zombie, zombie.Position + damage.Force * PushFactor);
            zombies.Zombies[index] = zombie;
        }
        if (result != ZSystem.DamageResults.Death)
            return;
        (damage.Source.Component as ESoldier)?.NotifyKillZombie(zombieId);
        NotifyZombieKilled(damage.Source, zombieId);
    }

    /// <summary>
    /// Counts a killed zombie, pays for it, and plays its sound. Kills by people outside the squad don't count.
    /// </summary>
    public void NotifyZombieKilled(GenericTarget source, uint zombieId)
    {
        if (source.Component is ENPCBase || ZombieSystem is not { } zombies)
            return;
        ChallengeSystem?.NotifyZombieKilled(source, zombieId);
        var zombie = zombies.Zombies[zombies.Resolve(zombieId, force: true)];
        if (zombies.GetZombieTemplate(zombie)?.Type is not { } kind)
            return;
        if (!kind.IncomeOnDeath.IsNone)
        {
            Effects?.CreateIncomeDisplay(zombie.Position + Vector3.UnitY * IncomeHeight, kind.IncomeOnDeath);
            Play?.Deliver(kind.IncomeOnDeath);
        }
        // An explosion or a fire has no position as a source, so the sound comes from the zombie.
        kind.DeathSound.Begin().SetPosition(source.TryGetWorldPosition() ?? zombie.Position).Play();
    }

    /// <summary>
    /// Damages everything of the given types within a radius. Beasts are always hit; other hostile things only with
    /// AllEnemy. Returns the damage that soldiers and zombies took.
    /// </summary>
    public int IssueDamageArea(in DamageEvent damage, float radius, GenericTarget.TargetTypes types)
    {
        var sum = 0;
        if ((types & GenericTarget.TargetTypes.Player) != 0 && Squad is not null)
            for (var i = 0; i < Squad.Soldiers.Count; i++)
                sum += IssueDamageArea(damage, radius, Squad.Soldiers[i]);
        if ((types & GenericTarget.TargetTypes.Zombie) != 0 && ZombieMapSystem is not null)
            sum += ZombieMapSystem.IssueDamage(damage, radius);
        if (types == GenericTarget.TargetTypes.AllEnemy)
        {
            // Each thing is damaged once, even when it has several colliders.
            var (shapes, struck) = (new Collider?[MostShapes], new HashSet<IEntityDamageable>());
            for (var i = Colliders.OverlapSphere(damage.Position, radius, -1, shapes) - 1; i >= 0; i--)
                if (shapes[i]!.GetAbove<IEntityDamageable>() is { } thing && GetIsFoe(thing) && struck.Add(thing))
                    thing.IssueDamage(damage);
        }
        Targetables?.IssueDamageArea(this, damage, radius + 1);
        return sum;
    }

    /// <summary>Hurts an entity if any point of it, from its feet up to where it is aimed at, lies within the radius.</summary>
    public int IssueDamageArea(in DamageEvent damage, float radius, MonoEntity entity)
    {
        var nearest = entity.Position;
        nearest.Y = Math.Clamp(damage.Position.Y, nearest.Y, nearest.Y + entity.AimHeight);
        if (entity is not IEntityDamageable damageable || Vector3.DistanceSquared(damage.Position, nearest) >= radius * radius)
            return 0;
        damageable.IssueDamage(damage);
        return damage.Damage;
    }

    /// <summary>
    /// Finds the nearest soldier or zombie along a ray. Dead soldiers are skipped, and so is a
    /// target directly at the muzzle.
    /// </summary>
    public bool Dmgcast(Ray ray, out DmgcastHit hit, float distance, GenericTarget.TargetTypes types, float rayRadius = 0)
    {
        hit = default;
        if ((types & GenericTarget.TargetTypes.Player) != 0 && Squad is not null)
            for (var i = 0; i < Squad.Soldiers.Count; i++)
            {
                var soldier = Squad.Soldiers[i];
                var at = soldier.IsDead ? -1 : MonoEntityExt.HitTest(soldier, ray, SoldierRadius, float.MaxValue);
                if (at < 0 || at >= distance)
                    continue;
                hit = new DmgcastHit(soldier, at, ray.At(at));
                distance = at;
            }
        if ((types & GenericTarget.TargetTypes.Zombie) != 0 && ZombieSystem is { ZombieMapSystem: { } map } zombies
            && map.Raycast(ray, out var found, distance, useY: true, rayRadius + ZombieRadius))
            hit = new DmgcastHit(GenericTarget.FromZombieId(zombies, found.ZombieId), found.Distance, found.HitPosition);
        return hit.Distance != 0;
    }

    /// <summary>Shows the damage as a red number that rises from the target.</summary>
    public void ShowDamageIndicator(in DamageEvent damage, EngineObject? target = null)
    {
        if (Effects?.NumberDisplayPool is { } numbers)
            _damageNumbers.Show(numbers, target, damage);
    }
}
