using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Bases;

// What it says to a hand that only touched it, or that would put it where it can't be.
public partial class ETurret
{
    /// <summary>A hand that travels less, in pixels, did not mean to carry it.</summary>
    private const float TouchTravel = 16;

    /// <summary>From the middle of a slot, on the ground.</summary>
    private const float MeantWithin = 2.5f;

    /// <summary>Two that leave their base for another say so before they are let go.</summary>
    public void NotifyAimedAt(MonoEntity target)
    {
        if (IsLike(target) && Play?.TurretFuse?.ComputeLevelContract((ETurret)target, isQuestion: true) is
            { Mode: TurretFuse.TurretLevelMeta.Modes.MutateExternal, Target: ETurret next, Slot: ESlotBase { Segment: { } home } })
            Game.Instance?.PlayUI?.ShowToolAlert($"The {next.Name} they make is too heavy for here. It goes to {home.Configuration.Name}.", target.Transform);
    }

    private void AnswerHand(UXEntityDragInteraction.Instance drag)
    {
        if (drag.IsCanceled || Game.Instance?.PlayUI is not { } hud)
            return;
        if (drag.Performance.AverageDrag < TouchTravel)
            hud.ShowToolAlert(Introduce(), Transform);
        else if (drag.Target is null && FindSlotMeant() is { } slot && ExplainRefusal(slot) is { } reason)
            hud.ShowToolAlert(reason, slot.Transform);
        else if (drag.Target is null)
            hud.ShowToolAlert("Turrets stand on rings. It goes back to its own.", drag.Performance.PositionCurrent);
    }

    private string Introduce() => $"{Describe()} Held, it can be carried.";

    /// <summary>Its name, and what it earns.</summary>
    public virtual string Describe() => GetIncomePerMinute() is { Amount: > 0 } income
        ? $"{Type?.Name}: +{TextExt.StringifyValue(income.Amount, NumberFormat.ClickerFraction)}/min."
        : $"{Type?.Name}.";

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
        { BoundItem: { } taken } => $"Here stands the {taken.Name}. Turrets have places of their own.",
        { Buildables.Length: > 0 } => "Buildings go here. Turrets have places of their own.",
        _ when !slot.GetIsAvailable() => $"This place opens at level {slot.RequiredBaseLevel + 1}.",
        _ when FindHome() is { } home => $"Its places are at {home.Configuration.Name}. Here it stands on free ground.",
        _ => null,
    };

    /// <summary>The base whose places it is made for.</summary>
    private BaseSegment? FindHome()
    {
        foreach (var segment in World?.BaseSegmentSystem?.BaseSegments ?? [])
            if (segment.GetAcceptsTurret(this))
                return segment;
        return null;
    }
}
