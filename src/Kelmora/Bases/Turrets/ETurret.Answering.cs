using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

// The answers to a player who only touched the turret, or who dropped it where it can't stand.
public partial class ETurret
{
    /// <summary>A drag shorter than this, in pixels, counts as a touch.</summary>
    private const float TouchTravel = 16;

    /// <summary>A turret dropped within this distance of a slot's middle, on the ground, is meant for that slot.</summary>
    private const float MeantWithin = 2.5f;

    /// <summary>
    /// The name of the turret, and what two of them make. Only told while the player views the base, not while the squad walks across it.
    /// </summary>
    public virtual string? Refusal
    {
        get
        {
            if (Segment is not { } home || Game.Instance?.PlayUI?.GetIsViewing(home) != true)
                return null;
            // No base takes what follows the last kind, because two of that kind light the mega turret.
            var next = Type?.NextUpgrade is { } kind && TurretFuse.FindSegmentFor(kind, World) is not null ? kind
                : home.GetMegaTurret() is { IsPowered: false } mega ? mega : null;
            var made = _selfLevel + 1 < Type?.LevelCount ? "a stronger one" : next is null ? null : $"the {next.Name}";
            return made is null ? $"{Name}." : $"{Name}. Two of them make {made}.";
        }
    }

    /// <summary>
    /// While the player holds this turret over an equal one, tells him when the turret they make would go to another base.
    /// </summary>
    public void NotifyAimedAt(MonoEntity target, bool enable)
    {
        if (!enable)
        {
            Game.Instance?.PlayUI?.ToolAlertUI?.GetObjectNoLoad()?.CancelFor(target.Transform);
            return;
        }
        var fused = IsLike(target) ? Play?.TurretFuse?.ComputeLevelContract((ETurret)target, isQuestion: true) : null;
        if (fused is { Mode: TurretFuse.TurretLevelMeta.Modes.MutateExternal, Target: ETurret next, Slot: ESlotBase { Segment: { } home } })
            Game.Instance?.PlayUI?.ShowToolAlert($"The {next.Name} they make is too heavy for here. It goes to {home.Configuration.Name}.", target.Transform);
    }

    private void AnswerHand(UXEntityDragInteraction.Instance drag)
    {
        if (drag.IsCanceled || drag.Target is not null || drag.Performance.AverageDrag < TouchTravel || Game.Instance?.PlayUI is not { } hud)
            return;
        if (FindSlotMeant() is { } slot && ExplainRefusal(slot) is { } reason)
            hud.ShowRefusal(reason, slot.Transform);
        else if (BuildArea is null)
            hud.ShowRefusal("Turrets stand on rings. It goes back to its own.", drag.Performance.PositionCurrent);
    }

    private ESlotBuilding? FindSlotMeant()
    {
        ESlotBuilding? best = null;
        var nearest = MeantWithin;
        foreach (var slot in Segment?.Slots ?? [])
            if (slot is ESlotBuilding place && !ReferenceEquals(slot, Slot)
                && Vector2.Distance(Position.XZ(), slot.Position.XZ()) is var distance && distance < nearest)
                (best, nearest) = (place, distance);
        return best;
    }

    private string? ExplainRefusal(ESlotBuilding slot) => slot switch
    {
        { BoundItem: ETurret } => "Only two of a kind make a better one.",
        { HasBoundItem: true } or { Buildables.Length: > 0 } => null,
        _ when !slot.GetIsAvailable() => slot.Refusal,
        _ when TurretFuse.FindSegmentFor(this, World) is { } home => $"Its places are at {home.Configuration.Name}. Here it stands on free ground.",
        _ => null,
    };
}
