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
    /// Brings a turret into a free slot, in a crate. Forced, it takes the place of what counts least in a base that accepts it,
    /// or waits there until there is room, as whatever made way for it does: it never costs the player a turret.
    /// </summary>
    public void ForceSpawnTurret(ETurret turret, bool forceSpawn, bool selectCrate)
    {
        var slot = TurretFuse.FindSlotFor(turret, this);
        if (slot is null && forceSpawn)
        {
            slot = FindLesserSlot(turret);
            if ((slot is null ? turret : slot.BoundItem?.Template as ETurret) is { } waiting)
                (slot?.Segment ?? TurretFuse.FindSegmentFor(turret, this))?.StoreContext?.AwaitRoom(waiting);
            slot?.BoundItem?.DestroySelf();
        }
        if (slot is not null)
            SendTurret(turret, slot, selectCrate);
    }

    /// <summary>Whether a turret that is given away would come at once.</summary>
    public bool HasRoomFor(ETurret turret) => (TurretFuse.SearchSlotFor(turret, this) ?? FindLesserSlot(turret)) is not null;

    /// <summary>A crate with the turret, which hops until it is opened.</summary>
    public void SendTurret(ETurret turret, ESlotBase slot, bool selectCrate)
    {
        if (Play?.TurretFuse?.FulfilContract(new(TurretFuse.TurretLevelMeta.Modes.MutateExternal, null, turret, slot)) is not ECrate crate)
            return;
        crate.MakeSpecial();
        if (!selectCrate)
            return;
        // The selection would take the view along, away from the hero or from another base.
        var hud = Game.Instance?.PlayUI;
        if (hud is not null && slot.Segment is { } segment && !hud.GetIsViewing(segment))
            hud.ShowNotice($"{turret.Name} at {segment.Configuration.Name}", "It waits there in its crate.", turret.Type?.Icon);
        // Nor does its panel silence whoever is about to speak.
        else if (hud is not { IsSomebodySpeaking: true })
            Selection?.SelectEntity(crate, append: false);
    }

    /// <summary>
    /// The slot whose turret counts least, if the new one counts more. What was raised stays: it would come back as a new one; so does what fights.
    /// </summary>
    private ESlotBase? FindLesserSlot(ETurret turret)
    {
        foreach (var segment in BaseSegmentSystem?.ActiveSegments ?? [])
            if (segment.GetAcceptsTurret(turret) && !segment.IsInBattle
                && UITurretStore.SlotFinder.FindLeastImportantSlot(segment.Slots, turret) is { BoundItem: not ETurret { SelfLevel: > 0 } } slot
                && UITurretStore.SlotFinderLogic.ComputeScore(slot.BoundItem) < turret.GlobalLevel)
                return slot;
        return null;
    }
}
