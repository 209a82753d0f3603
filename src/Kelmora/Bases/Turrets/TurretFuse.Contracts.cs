namespace Kelmora.Bases;

// Decides what two equal turrets become, and does it at once. Only the effect takes time.
public partial class TurretFuse
{
    /// <param name="isQuestion">True to only ask: then a dark base that has room is not lit.</param>
    public TurretLevelMeta ComputeLevelContract(ETurret source, bool isQuestion = false)
    {
        if (source.Type is { } type && source.SelfLevel + 1 < type.LevelCount)
            return new(TurretLevelMeta.Modes.Self, source, source, source.Slot);
        var next = source.Type?.NextUpgrade;
        var segment = source.Segment;
        if (next is not null && segment is not null)
        {
            if (segment.Level < (next.Type?.RequiredSegmentLevel ?? 0))
                return TurretLevelMeta.Refused(TurretLevelMeta.Errors.RequireLevel);
            if (segment.GetAcceptsTurret(next))
                return new(TurretLevelMeta.Modes.Mutate, source, next, source.Slot);
        }
        // Only turrets that belong to this base can charge its mega turret. Others, on free ground, could be cheap.
        if (segment?.GetMegaTurret() is { IsPowered: false } mega && segment.GetAcceptsTurret(source))
            return mega.Type is null || segment.Level >= mega.Type.RequiredSegmentLevel
                ? new(TurretLevelMeta.Modes.Mega, source, mega, null)
                : default;
        if (next is null)
            return default;
        return (isQuestion ? SearchSlotFor(next, source.World, source) : FindSlotFor(next, source.World, source)) is { } slot
            ? new(TurretLevelMeta.Modes.MutateExternal, source, next, slot)
            : TurretLevelMeta.Refused(TurretLevelMeta.Errors.NoRoom);
    }

    /// <summary>
    /// Finds a free slot for a turret, in a lit base first. A dark base with such a slot is lit for it, but not a hostile one.
    /// </summary>
    public static ESlotBase? FindSlotFor(ETurret turret, World? world, ETurret? source = null)
    {
        var slot = SearchSlotFor(turret, world, source);
        if (slot?.Segment is { IsPowered: false } segment)
            segment.LightFromAfar();
        return slot;
    }

    /// <summary>Finds the same slot without lighting its base.</summary>
    public static ESlotBase? SearchSlotFor(ETurret turret, World? world, ETurret? source = null)
    {
        if (world?.BaseSegmentSystem is not { } bases)
            return null;
        foreach (var segment in bases.ActiveSegments)
            if (segment.GetAcceptsTurret(turret) && segment.FindSlotFor(source?.Position ?? segment.Position, turret) is { } slot)
                return slot;
        foreach (var segment in bases.BaseSegments)
            if (segment.IsAlive() && !segment.IsHostile && segment.GetAcceptsTurret(turret)
                && segment.FindSlotFor(segment.Position, turret, Math.Max(segment.PoweredLevel, 0)) is { } slot)
                return slot;
        return null;
    }

    public static BaseSegment? FindSegmentFor(ETurret turret, World? world)
    {
        if (world?.BaseSegmentSystem is { } bases)
            foreach (var segment in bases.BaseSegments)
                if (segment.IsAlive() && segment.GetAcceptsTurret(turret))
                    return segment;
        return null;
    }

    /// <summary>The kind of turret, from another base, of which two make the first kind of this base.</summary>
    public static ETurret? FindKindBelow(BaseSegment segment)
    {
        foreach (var kind in segment.World?.Play?.TurretTypes ?? [])
            if (kind is ETurret { Type.NextUpgrade: { } next } turret && !segment.GetAcceptsTurret(turret) && segment.GetAcceptsTurret(next))
                return turret;
        return null;
    }

    /// <summary>Two turrets of the base that can be fused; null for both when there are none.</summary>
    public static (ETurret? Source, ETurret? Other) HasValidFuse(BaseSegment segment)
    {
        for (var i = 0; i < segment.Structures.Count; i++)
            if (segment.Structures[i] is ETurret source)
                for (var j = i + 1; j < segment.Structures.Count; j++)
                    if (segment.Structures[j] is ETurret other && source.CanFuseWith(other))
                        return (source, other);
        return default;
    }

    /// <summary>
    /// Carries out a contract. Returns the turret that results, or the crate that brings it; null when nothing was done.
    /// </summary>
    public MonoEntity? FulfilContract(TurretLevelMeta contract) => contract.Mode switch
    {
        TurretLevelMeta.Modes.Self => RaiseLevel(contract.Source!),
        TurretLevelMeta.Modes.Mutate => Replace(contract),
        TurretLevelMeta.Modes.Mega => ChargeMega(contract),
        TurretLevelMeta.Modes.MutateExternal => SendCrate(contract),
        _ => null,
    };

    private static ETurret? RaiseLevel(ETurret source)
    {
        if (source.Type is not { } type || source.SelfLevel + 1 >= type.LevelCount)
            return null;
        source.SetSelfLevel(source.SelfLevel + 1);
        return source;
    }

    private static ETurret Replace(in TurretLevelMeta contract)
    {
        var source = contract.Source!;
        var slot = contract.Slot as ESlotBase;
        var container = slot ?? source.Container!;
        if (slot is null)
            source.GoHome();
        source.SetContainer(null);
        var turret = MonoEntityExt.Create((ETurret)contract.Target!, container, slot?.GetPivot() ?? source.Transform);
        source.DestroySelf();
        return turret;
    }

    private static ETurretMega ChargeMega(in TurretLevelMeta contract)
    {
        var mega = (ETurretMega)contract.Target!;
        mega.LevelUp();
        contract.Source!.DestroySelf();
        mega.GetAbove<BaseSegmentStage>()?.RequireActive();
        return mega;
    }

    private ECrate? SendCrate(in TurretLevelMeta contract)
    {
        var next = (ETurret)contract.Target!;
        var source = contract.Source;
        var world = source?.World ?? (contract.Slot as ESlotBase)?.World ?? Play?.World;
        var slot = contract.Slot as ESlotBase ?? FindSlotFor(next, world);
        if ((next.Type?.CrateTemplate ?? CrateTemplate) is not { } template || (slot ?? source?.Container) is not { } container)
            return null;
        source?.SetContainer(null);
        var crate = MonoEntityExt.Create(template, container, slot?.GetPivot() ?? source?.Transform);
        crate.SetItemTemplate(next);
        source?.DestroySelf();
        return crate;
    }

    private static double GetWages(ETurret turret) => turret.GetLevelConfiguration().GetIncomePerMinute().Amount;

    /// <summary>
    /// Tells the player which base the crate went to, and when the new turret earns less than the old ones. When the turret is as
    /// good as his best, and he still views the base that it comes from, the view moves along with it.
    /// </summary>
    /// <param name="pair">The type of the two fused turrets; null when only one was raised.</param>
    private static void FollowCrate(ECrate crate, BaseSegment? from, TurretType? pair, double wages, bool isWoken)
    {
        if (crate is not { Segment: { } segment, ItemTemplate: ETurret next } || Game.Instance?.PlayUI is not { } hud)
            return;
        var isBest = next.GlobalLevel >= (crate.World?.ChallengeSystem?.Statistics.MaxTurretGlobalLevel ?? 0);
        var earnsLess = GetWages(next) < wages;
        if (isBest && from is not null && hud.GetIsViewing(from))
            hud.LeadTo(segment);
        var home = segment.Configuration.Name;
        hud.ShowNotice(pair is null ? next.Name : $"{next.Name}, from two {pair.Name}s", isWoken ? $"It wakes {home}, and waits there in a crate."
            : $"{(isBest ? "In a crate at" : "Sent to")} {home}.{(earnsLess ? " Hits harder, earns less." : "")}", next.Type?.Icon,
            // The notice is dropped once the crate is open, because the player has seen the turret then.
            isTrue: () => crate.IsAlive(), isAnswer: true);
    }
}
