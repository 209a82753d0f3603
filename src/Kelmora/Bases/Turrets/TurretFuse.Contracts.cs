namespace Kelmora.Bases;

// What two equal turrets become, decided and done at once. Only the showing takes time.
public partial class TurretFuse
{
    /// <param name="isQuestion">Nothing happens for it: a dark base that has the room stays dark.</param>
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
        // Only turrets of its own base charge the great one: others on the free ground there may be cheap.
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
    /// A free slot for a turret, in a lit base first. A dark base that has one is lit for it, but never one that others
    /// hold.
    /// </summary>
    public static ESlotBase? FindSlotFor(ETurret turret, World? world, ETurret? source = null)
    {
        var slot = SearchSlotFor(turret, world, source);
        if (slot?.Segment is { IsPowered: false } segment)
            segment.LightFromAfar();
        return slot;
    }

    /// <summary>The same place, but nothing happens there yet.</summary>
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

    /// <summary>The kind of another base of which two make the first kind of this one.</summary>
    public static ETurret? FindKindBelow(BaseSegment segment)
    {
        foreach (var kind in segment.World?.Play?.TurretTypes ?? [])
            if (kind is ETurret { Type.NextUpgrade: { } next } turret && !segment.GetAcceptsTurret(turret) && segment.GetAcceptsTurret(next))
                return turret;
        return null;
    }

    /// <summary>Two turrets of the base that can be fused.</summary>
    public static (ETurret? Source, ETurret? Other) HasValidFuse(BaseSegment segment)
    {
        for (var i = 0; i < segment.Structures.Count; i++)
            if (segment.Structures[i] is ETurret source)
                for (var j = i + 1; j < segment.Structures.Count; j++)
                    if (segment.Structures[j] is ETurret other && source.CanFuseWith(other))
                        return (source, other);
        return default;
    }

    /// <summary>The turret that results, or the crate that brings it; none when nothing was done.</summary>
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
    /// The player is told where the turret went, also when his view has left the base that it comes from: the lamp that it
    /// lights may draw it away first. From there he goes along with one as good as the best. Nor do wages fall without a word.
    /// </summary>
    /// <param name="pair">What two of them were; none when one alone was raised.</param>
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
            // Once the crate is open, the player has seen what was in it.
            isTrue: () => crate.IsAlive());
    }
}
