using System.Linq;
using Kelmora.Bases;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Units;

namespace Kelmora;

// Actions of the world: effects, selection, and turrets that are given to the player.
public sealed partial class World
{
    private readonly Dictionary<ShootEffect, ShootEffect> _shootEffectInstances = new(ReferenceEqualityComparer.Instance);

    /// <summary>Returns the one instance of a shot effect, which is created on first use.</summary>
    public ShootEffect RequireInstance(ShootEffect template)
    {
        if (_shootEffectInstances.TryGetValue(template, out var instance) && instance.IsAlive())
            return instance;
        instance = Engine.Template.Instantiate(template, (Effects as Component ?? this).SceneObject);
        _shootEffectInstances[template] = instance;
        instance.Initialise(this);
        return instance;
    }

    /// <summary>Selects an entity, and shows the part of the base in which it stands.</summary>
    public void SelectAndFocusEntity(MonoEntity entity)
    {
        using var change = new SelectionManager.ChangeScope(Selection);
        entity.GetParentContainer<BaseSegmentStage>()?.RequireActive();
        Selection?.SelectEntity(entity, append: false);
    }

    /// <summary>
    /// Puts a turret into a free slot, in a crate. When no slot is free and <paramref name="forceSpawn"/> is true, the
    /// turret replaces the least important thing in a base. A replaced turret waits until there is room, and so does
    /// the new one when nothing can be replaced. The player never loses a turret.
    /// </summary>
    /// <param name="home">A base that accepts the turret, and comes before the others; null for none.</param>
    public void ForceSpawnTurret(ETurret turret, bool forceSpawn, bool selectCrate, BaseSegment? home = null)
    {
        var slot = home?.FindSlotFor(home.Position, turret) ?? TurretFuse.FindSlotFor(turret, this);
        if (slot is null && forceSpawn)
        {
            slot = FindLesserSlot(turret, home);
            if ((slot is null ? turret : slot.BoundItem?.Template as ETurret) is { } waiting)
                (slot?.Segment ?? home ?? TurretFuse.FindSegmentFor(turret, this))?.StoreContext?
                    .AwaitRoom(waiting, successor: slot is null ? null : turret);
            slot?.BoundItem?.DestroySelf();
        }
        if (slot is not null)
            SendTurret(turret, slot, selectCrate);
    }

    /// <summary>True when a turret that is given to the player would get a slot at once.</summary>
    public bool HasRoomFor(ETurret turret) => (TurretFuse.SearchSlotFor(turret, this) ?? FindLesserSlot(turret)) is not null;

    /// <summary>Puts a crate with the turret into a slot. The crate hops until it is opened.</summary>
    public void SendTurret(ETurret turret, ESlotBase slot, bool selectCrate)
    {
        if (Play?.TurretFuse?.FulfilContract(new(TurretFuse.TurretLevelMeta.Modes.MutateExternal, null, turret, slot)) is not ECrate crate)
            return;
        crate.MakeSpecial();
        if (!selectCrate)
            return;
        // Selecting the crate would move the view away from the hero, or from another base. The
        // player gets a notice instead.
        var hud = Game.Instance?.PlayUI;
        if (hud is not null && slot.Segment is { } segment && !hud.GetIsViewing(segment))
            hud.ShowNotice($"{turret.Name} at {segment.Configuration.Name}", "It waits there in its crate.", turret.Type?.Icon);
        // During a dialogue the crate isn't selected, because its panel would interrupt the dialogue.
        else if (hud is not { IsSomebodySpeaking: true })
            Selection?.SelectEntity(crate, append: false);
    }

    /// <summary>
    /// The slot with the least important content, if the new turret is more important. Turrets whose level was raised
    /// are kept, because they would come back without it. Bases in a battle are skipped.
    /// </summary>
    private ESlotBase? FindLesserSlot(ETurret turret, BaseSegment? home = null)
    {
        foreach (var segment in (BaseSegmentSystem?.ActiveSegments ?? []).OrderByDescending(segment => ReferenceEquals(segment, home)))
            if (segment.GetAcceptsTurret(turret) && !segment.IsInBattle
                && UITurretStore.SlotFinder.FindLeastImportantSlot(segment.Slots, turret) is { BoundItem: not ETurret { SelfLevel: > 0 } } slot
                && UITurretStore.SlotFinderLogic.ComputeScore(slot.BoundItem) < turret.GlobalLevel)
                return slot;
        return null;
    }
}
