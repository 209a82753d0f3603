/*
 * Takes hit points off with each hit and, at zero or below, activates the object, which leads to
 * the explosion of the base class. IssueDamage also updates the health bar, flashes the object and
 * sets zombies near the hit on the shooter. The hit points are filled in Initialise; until then
 * they are 0 and IsAlive is false.
 */
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A barrel or charge that blows up when it was shot at often enough. Sleepers nearby go for the shooter.</summary>
public class EActivatableBlowupTargetable : EActivatableBlowup, IEntityDamageable, IEntityHostility, IEntityHitPoints, IEntityOrderOnClick
{
    private const float FlashDuration = 0.4f;
    private const float NoiseDistance = 2;
    private const float NoiseRange = 7;

    private static readonly Color32 HitFlash = new(76, 76, 76, 76);
    private static readonly Vector3 BarPlace = new(0, 2, 0);

    public int MaxHitPoints = 20;

    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;

    public int HitPoints { get; private set; }

    public bool IsAlive => HitPoints > 0;

    int IEntityHitPoints.MaxHitPoints => MaxHitPoints;

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        HitPoints = MaxHitPoints;
    }

    public virtual Hostilities GetHostility(Component? source) => source is Squad or ESoldier ? Hostilities.Unfriendly : Hostilities.Indifferent;

    public virtual void IssueDamage(in DamageEvent damage)
    {
        HitPoints -= damage.Damage;
        // Tested before the activation below, so the hit that sets it off still updates the bar,
        // while hits during the burning fuse do not.
        if (!IsActivated)
            MonoEntityExt.UpdateHPBar(this, ref _healthBar, BarPlace);
        if (HitPoints <= 0)
            SetActivated(true);
        if (damage.Damage > 0)
            World?.MonoEffects?.BeginFlash(this, HitFlash, 1, FlashDuration);
        if (damage.Source.Component is ESoldier { IsTargetable: true } shooter)
            WakeNeighbours(damage.Position, shooter);
    }

    protected override void OnDisable()
    {
        _healthBar.Dispose();
        base.OnDisable();
    }

    private void WakeNeighbours(Vector3 place, ESoldier shooter)
    {
        if (World is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return;
        var way = shooter.Position - place;
        // The noise is moved from the hit toward the shooter, by 2 at most. Shot from 10 away, it
        // reaches 9 toward the shooter but only 5 behind the object. A shooter within 2 is the
        // centre himself, which also keeps a way of zero length out of Unit.
        var noise = way.Length() <= NoiseDistance ? shooter.Position : place + way.Unit() * NoiseDistance;
        foreach (var zombie in map.GetZombiesInRangeIterator(noise, NoiseRange))
            zombies.SetAggroIndex(zombie, shooter.InstanceId);
    }
}
