using Kelmora.Bases;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Units;

namespace Kelmora;

// What the world does for others.
public sealed partial class World
{
    private readonly Dictionary<ShootEffect, ShootEffect> _shootEffectInstances = new(ReferenceEqualityComparer.Instance);

    /// <summary>The one live instance of a shot effect.</summary>
    public ShootEffect RequireInstance(ShootEffect template)
    {
        if (_shootEffectInstances.TryGetValue(template, out var instance) && instance.IsAlive())
            return instance;
        instance = Engine.Template.Instantiate(template, (Effects as Component ?? this).SceneObject);
        _shootEffectInstances[template] = instance;
        instance.Initialise(this);
        return instance;
    }

    /// <summary>Selects an entity, and shows the part of the base that it stands in.</summary>
    public void SelectAndFocusEntity(MonoEntity entity)
    {
        using var change = new SelectionManager.ChangeScope(Selection);
        entity.GetParentContainer<BaseSegmentStage>()?.RequireActive();
        Selection?.SelectEntity(entity, append: false);
    }

    /// <summary>
    /// Brings a turret into a free slot, in a crate. Forced, it takes the place of what counts least in the
    /// first base that accepts it.
    /// </summary>
    public void ForceSpawnTurret(ETurret turret, bool forceSpawn, bool selectCrate)
    {
        if (Play?.TurretFuse is not { } fuser)
            return;
        var slot = TurretFuse.FindSlotFor(turret, this);
        if (slot is null && forceSpawn && (slot = FindLeastImportantSlot(turret)) is not null)
            slot.BoundItem?.DestroySelf();
        if (slot is null)
            return;
        var result = fuser.FulfilContract(new(TurretFuse.TurretLevelMeta.Modes.MutateExternal, null, turret, slot));
        if (result is not ECrate crate)
            return;
        crate.MakeSpecial();
        if (selectCrate)
            Selection?.SelectEntity(crate, append: false);
    }

    private ESlotBase? FindLeastImportantSlot(ETurret turret)
    {
        if (BaseSegmentSystem is null)
            return null;
        foreach (var segment in BaseSegmentSystem.ActiveSegments)
            if (segment.GetAcceptsTurret(turret) && UITurretStore.SlotFinder.FindLeastImportantSlot(segment.Slots, turret) is { } slot)
                return slot;
        return null;
    }
}
