using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Hud;

// Finds what a base needs next. Its turrets may have to be made in the base before it, and so on down to a base where turrets are
// sold.
internal readonly partial record struct BaseStep
{
    // After a lost wave, the strength that is required is higher by this than the strength that lost.
    private const double MoreAfterLoss = 0.3;

    // With less than this above what a wave takes, a crate that lies in the base is opened before the wave.
    private const double Spare = 0.5;

    // The price that a turret of the next kind is worth, in turrets of this kind. It is above 2, because buying saves the fusing.
    private const double NextPrice = 2.5;

    /// <summary>The most important step of all bases; null when nothing is left to do.</summary>
    public static BaseStep? FindFirst(World world)
    {
        var (first, before) = ((BaseStep?)null, int.MaxValue);
        var bases = world.BaseSegmentSystem?.BaseSegments;
        // Of two equal steps, the one for the later base is chosen, because that lies nearer to the next dark base.
        for (var i = 0; i < bases?.Count; i++)
            if (Find(world, bases[i]) is { } step && step.GetOrder(world, bases[i]) is var order && order <= before)
                (first, before) = (step, order);
        return first;
    }

    /// <summary>
    /// The order of the steps, the lowest first: the story, a base without turrets, upgrades, waves, crates in a finished base
    /// without turrets, lighting a new base, and turrets for a lit one.
    /// </summary>
    private int GetOrder(World world, BaseSegment wanting) => Deed switch
    {
        Deeds.Wait => 7,
        _ when IsStory(world, wanting) || IsStory(world, Base) => 0,
        Deeds.Open when IsBare(Base) => Base.IsGrown ? 4 : 1,
        Deeds.Upgrade => 2,
        _ when IsForWave => 3,
        _ => wanting.IsActivated ? 6 : 5,
    };

    private static bool IsStory(World world, BaseSegment segment)
    {
        var missions = world.MissionSystemV2?.ActiveMissions;
        for (var i = 0; i < missions?.Count; i++)
            if (missions[i] is { Mission.DoneAt: { } home } mission && home == segment && mission.GetIsActive())
                return true;
        return false;
    }

    /// <summary>
    /// The next step for a base, lit or dark. Null while the base is being upgraded. A base with all levels only needs a turret,
    /// or what its story waits for.
    /// </summary>
    public static BaseStep? Find(World world, BaseSegment segment)
    {
        if (!segment.IsActivated)
            return FindLight(world, segment);
        if (IsRising(world, segment))
            return null;
        // The first turret may still be on its way in a crate.
        if (IsBare(segment) && segment.Structures.Exists(static structure => structure is ECrate))
            return new(segment, Deeds.Open);
        if (segment.IsGrown)
            return segment.GetMegaTurret() is { IsPowered: false } lamp && IsStory(world, segment) ? FindTurret(world, segment, lamp.GlobalLevel) : null;
        var number = world.BattleSystem?.GetUnlockedLevel(segment) ?? 0;
        if (segment.BattleConfiguration is not { } battle || number >= battle.Waves.Length || battle.Waves[number] is not { } wave)
            return (IsBare(segment) ? FindSupply(segment) : null) ?? new(segment, Deeds.Upgrade);
        if (segment.GetMaxTurretLevel(poweredOnly: true) < wave.RequiredTurretLevel)
            return FindTurret(world, segment, wave.RequiredTurretLevel - 1);
        if (!IsStrong(segment, wave))
            return FindTurret(world, segment);
        // Before the first wave, the story says which crates to open.
        var isCrateFirst = !IsStrong(segment, wave, Spare) && world.MissionSystemV2?.GetHasStartedExploring() != false && segment.FindCrateToOpen() is not null;
        return new(segment, isCrateFirst ? Deeds.Open : Deeds.PowerUp, number + 1);
    }

    /// <summary>The step that has to come before the next wave of a base; null when the wave can be called.</summary>
    public static BaseStep? FindBeforeWave(World world, BaseSegment segment) =>
        Find(world, segment) is { } step && (step.Deed != Deeds.PowerUp || step.Base != segment) ? step : null;

    /// <summary>The name of the turret that the base needs before the next wave can be called; null when it has one.</summary>
    public static string? FindWanted(BaseSegment segment) =>
        segment.BattleConfiguration?.GetWaveConfig(segment.World?.BattleSystem?.GetUnlockedLevel(segment) ?? 0) is { RequiredTurretLevel: var level }
            && segment.GetMaxTurretLevel(poweredOnly: true) < level ? FindName(segment.World, level) : null;

    /// <summary>Whether the next wave of a base can be called, and no other step has to come first.</summary>
    public static bool IsWaveNext(BaseSegment segment, bool filterSelected) =>
        segment.GetIsReadyForBattle(filterSelected) && FindBeforeWave(segment.World!, segment) is null;

    /// <summary>
    /// The step towards lighting a dark base: turrets for the mission that leads there, or a turret sent there when soldiers
    /// can't build the beacon.
    /// </summary>
    private static BaseStep? FindLight(World world, BaseSegment segment)
    {
        var missions = world.MissionSystemV2;
        for (var i = 0; i < missions?.AllMissions.Count; i++)
            if (missions.AllMissions[i] is { TurretLevelRequirements: var needs } mission && ReferenceEquals(mission.LeadsTo, segment)
                && !missions.GetIsMissionComplete(mission) && missions.GetIsMissionDependenciesSatisfied(mission) && !missions.HasTurretFor(mission))
                return FindPair(world, FindKind(world, (int)MathF.Round(needs.TurretLevel) - 1), segment);
        return segment is { IsHostile: false, Activators: [{ EnablePlayerActivation: false }, ..] } ? FindSupply(segment) : null;
    }

    // Find, FindSupply, FindPair and FindTurret call each other in a ring. Each round is for a lower kind of turret, so it ends at the lowest.

    /// <summary>
    /// The step towards the first kind of turret that a base accepts, which is made in another base. Null when the turret would
    /// go elsewhere.
    /// </summary>
    public static BaseStep? FindSupply(BaseSegment segment) =>
        segment.World is { } world && TurretFuse.FindKindBelow(segment) is { Type.NextUpgrade: { } next } kind
        && TurretFuse.SearchSlotFor(next, world)?.Segment == segment ? FindPair(world, kind, segment) : null;

    /// <summary>
    /// The step towards two turrets of a kind, which fuse into the next kind, in the base that is nearest to having them.
    /// </summary>
    private static BaseStep? FindPair(World world, ETurret? kind, BaseSegment wanting)
    {
        BaseStep? best = null;
        var lit = world.BaseSegmentSystem?.ActiveSegments;
        for (var i = 0; i < lit?.Count; i++)
            if (kind?.Type is { NextUpgrade.Type: { } next } type && lit[i] is var home && home.GetAcceptsTurret(kind))
            {
                // A crate in a base that is being upgraded can be opened meanwhile.
                var step = home.Level >= next.RequiredSegmentLevel ? FindTurret(world, home, type.HighestLevel)
                    : Find(world, home) ?? new(home, home.FindCrateToOpen() is null ? Deeds.Wait : Deeds.Open);
                // Never plans to use up a base's last two turrets while that base can still get new ones. The first base always
                // gets the next one from a crate, so a crate that lies there is opened first.
                var isLastPair = step.Deed == Deeds.Fuse && step.Base == home && step.Number >= type.HighestLevel
                    && !home.GetAcceptsTurret(type.NextUpgrade) && home.GetTurretCount(-1, poweredOnly: true) == 2;
                if (isLastPair
                    && (TurretFuse.FindKindBelow(home) is not null || home.FindCrateToOpen() is not null)
                    && FindTurret(world, home) is { Deed: not Deeds.Wait } guard)
                    step = guard;
                if (best is null || step.Deed < best.Value.Deed)
                    best = step.Base == home ? step with { For = wanting } : step;
            }
        return best;
    }

    /// <param name="level">The level of the turrets of which two are needed; the largest int when any turret will do.</param>
    private static BaseStep FindTurret(World world, BaseSegment segment, int level = int.MaxValue)
    {
        // Two turrets are stronger than the one they make, so they are fused only when that is required or no slot is free.
        if (FindLike(segment, level) is { } pair && (level < int.MaxValue || segment.FindSlotFor(segment.Position, pair) is null))
            return new(segment, Deeds.Fuse, pair.GlobalLevel);
        // Crates that lie here, or are on their way, come before buying a turret.
        if (segment.FindCrateToOpen() is not null)
            return new(segment, Deeds.Open);
        if (world is { Play: { } play, BaseSegmentSystem.ActiveSegmentCount: > 1 } && FindBargain(play, level) is { } sold && CanBuy(play, segment, sold))
            return segment.Structures.Exists(static structure => structure is ECrate) ? new(segment, Deeds.Open)
                : new(segment, Deeds.Buy, sold.GlobalLevel, Price: play.GetTurretCost(sold, segment).Amount);
        return FindSupply(segment) ?? new(segment, Deeds.Wait, level);
    }

    /// <summary>
    /// Whether the purchase can still be made: the price is the same, the player can pay it, and there is a free slot.
    /// </summary>
    public bool IsOffer => Deed == Deeds.Buy && Base.World is { Play: { } play } world && FindKind(world, Number) is { } kind
        && play.GetTurretCost(kind, Base).Amount == Price && CanBuy(play, Base, kind);

    private static bool CanBuy(Play play, BaseSegment segment, ETurret kind) => segment.GetAcceptsTurret(kind)
        && play.CanAfford(play.GetTurretCost(kind, segment)) && segment.FindSlotFor(segment.Position, kind) is not null;

    /// <summary>
    /// The best turret that can be fused with an equal one. The result stays in the base, unless its level is wanted elsewhere.
    /// </summary>
    private static ETurret? FindLike(BaseSegment segment, int level)
    {
        ETurret? best = null;
        foreach (var one in segment.Structures)
            foreach (var other in segment.Structures)
                if (one is ETurret { IsPowered: true } turret && turret.GlobalLevel > (best?.GlobalLevel ?? -1) && turret.CanFuseWith(other)
                    && (turret.GlobalLevel >= level || Keeps(segment, turret)))
                    best = turret;
        return best;
    }

    /// <summary>Whether the base accepts the result of fusing two such turrets.</summary>
    private static bool Keeps(BaseSegment segment, ETurret turret) =>
        turret.Type is { } type && (turret.SelfLevel + 1 < type.LevelCount || type.NextUpgrade is { } next && segment.GetAcceptsTurret(next));

    /// <summary>
    /// The turret up to a level that is worth most for its price. It may belong to an earlier base, to be fused there.
    /// </summary>
    private static ETurret? FindBargain(Play play, int level)
    {
        var (best, least) = (default(ETurret), double.MaxValue);
        var kinds = play.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
            if (kinds[i] is ETurret { Type: not null } kind && kind.GlobalLevel <= level && play.GetIsForCoins(kind)
                && play.GetTurretCost(kind, null).Amount / Math.Pow(NextPrice, kind.GlobalLevel) is var price && price <= least)
                (best, least) = (kind, price);
        return best;
    }

    /// <summary>The kind of turret that has a global level.</summary>
    public static ETurret? FindKind(World? world, int level)
    {
        var kinds = world?.Play?.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
            if (kinds[i] is ETurret { Type: { } type } turret && level >= turret.GlobalLevel && level < turret.GlobalLevel + type.LevelCount)
                return turret;
        return null;
    }

    /// <summary>
    /// The name of the turret at a global level. For a kind with several levels it includes the level, because only equal turrets
    /// fuse.
    /// </summary>
    private static string? FindName(World? world, int level) =>
        FindKind(world, level)?.Type is { } type ? type.LevelCount > 1 ? $"level {level + 1} {type.Name}" : type.Name : null;

    private static bool IsBare(BaseSegment segment) => !segment.Structures.Exists(static structure => structure is ETurret { IsPowered: true });

    private static bool IsRising(World world, BaseSegment segment) => world.UpgradeSystem?.IsUpgrading(segment, segment.Level) == true;

    /// <summary>Whether the turrets of a base are strong enough for a wave. A working mega turret is always enough.</summary>
    private static bool IsStrong(BaseSegment segment, WaveConfiguration wave, double spare = 0) => segment.GetMegaTurret() is { IsPowered: true }
        || segment.GetStrength(wave) - spare >= (segment.World?.BattleSystem?.GetBattleInstance(segment) is { Result: BattleSystem.Results.Failure } lost
            ? Math.Max(wave.TurretCount, lost.Strength + MoreAfterLoss) : wave.TurretCount);
}
