using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Hud;

// What a base lacks may have to be made in the one before it, and so on down to one that sells turrets.
internal readonly partial record struct BaseStep
{
    // How many more turrets a wave asks for after a loss than those that lost it.
    private const double MoreAfterLoss = 0.3;

    // Two become one of the next kind. Whoever buys that instead may pay a little more, for he has less to do.
    private const double NextPrice = 2.5;

    /// <summary>Of all that the bases want. None when nothing is left to win.</summary>
    public static BaseStep? FindFirst(World world)
    {
        var (first, before) = ((BaseStep?)null, int.MaxValue);
        var bases = world.BaseSegmentSystem?.BaseSegments;
        // Of two with the same wish, the newer lamp is nearer to the next one.
        for (var i = 0; i < bases?.Count; i++)
            if (Find(world, bases[i]) is { } step && step.GetOrder(world, bases[i]) is var order && order <= before)
                (first, before) = (step, order);
        return first;
    }

    /// <summary>
    /// The story goes first, then a base where nothing shoots yet, then the levels that only take time, and waves. After them comes a crate
    /// where nothing shoots any more, then a new lamp, then turrets for one that burns.
    /// </summary>
    private int GetOrder(World world, BaseSegment wanting) => Deed switch
    {
        Deeds.Wait => 7,
        _ when IsStory(world, wanting) || IsStory(world, Base) => 0,
        Deeds.Open when IsBare(Base) => Base.IsGrown ? 4 : 1,
        Deeds.Upgrade => 2,
        Deeds.PowerUp => 3,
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
    /// What a base wants, lit or dark. None while it is being raised; once it has all levels, only something that shoots, and what its
    /// story waits for.
    /// </summary>
    public static BaseStep? Find(World world, BaseSegment segment)
    {
        if (!segment.IsActivated)
            return FindLight(world, segment);
        if (IsRising(world, segment))
            return null;
        // Its first one may still be on the way.
        if (IsBare(segment) && segment.Structures.Exists(static structure => structure is ECrate))
            return new(segment, Deeds.Open);
        if (segment.IsGrown)
            return segment.GetMegaTurret() is { IsPowered: false } lamp && IsStory(world, segment) ? FindTurret(world, segment, lamp.GlobalLevel) : null;
        var number = world.BattleSystem?.GetUnlockedLevel(segment) ?? 0;
        if (segment.BattleConfiguration is not { } battle || number >= battle.Waves.Length || battle.Waves[number] is not { } wave)
            return (IsBare(segment) ? FindSupply(segment) : null) ?? new(segment, Deeds.Upgrade);
        if (segment.GetMaxTurretLevel(poweredOnly: true) < wave.RequiredTurretLevel)
            return FindTurret(world, segment, wave.RequiredTurretLevel - 1);
        return IsStrong(segment, wave) ? new(segment, Deeds.PowerUp, number + 1) : FindTurret(world, segment);
    }

    /// <summary>What has to come before the next wave there. None when it can be called.</summary>
    public static BaseStep? FindBeforeWave(World world, BaseSegment segment) =>
        Find(world, segment) is { } step && (step.Deed != Deeds.PowerUp || step.Base != segment) ? step : null;

    /// <summary>Without it the next wave can't be called there.</summary>
    public static string? FindWanted(BaseSegment segment) =>
        segment.BattleConfiguration?.GetWaveConfig(segment.World?.BattleSystem?.GetUnlockedLevel(segment) ?? 0) is { RequiredTurretLevel: var level }
            && segment.GetMaxTurretLevel(poweredOnly: true) < level ? FindName(segment.World, level) : null;

    /// <summary>Its beacon calls for the next wave: that may come, and nothing has to come before it.</summary>
    public static bool IsWaveNext(BaseSegment segment, bool filterSelected) =>
        segment.GetIsReadyForBattle(filterSelected) && FindBeforeWave(segment.World!, segment) is null;

    /// <summary>
    /// What is missing to light a dark base: a turret for the mission that leads there, or one of its own where hands can't raise the beacon.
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

    /// <summary>The first kind that a base takes is made in another one. None when it would be sent elsewhere.</summary>
    public static BaseStep? FindSupply(BaseSegment segment) =>
        segment.World is { } world && TurretFuse.FindKindBelow(segment) is { Type.NextUpgrade: { } next } kind
        && TurretFuse.SearchSlotFor(next, world)?.Segment == segment ? FindPair(world, kind, segment) : null;

    /// <summary>What comes next to have two turrets of a kind, which make one of the next, in the base that has most of it already.</summary>
    private static BaseStep? FindPair(World world, ETurret? kind, BaseSegment wanting)
    {
        BaseStep? best = null;
        var lit = world.BaseSegmentSystem?.ActiveSegments;
        for (var i = 0; i < lit?.Count; i++)
            if (kind?.Type is { NextUpgrade.Type: { } next } type && lit[i] is var home && home.GetAcceptsTurret(kind))
            {
                // What lies in a base that is being raised can be opened meanwhile.
                var step = home.Level >= next.RequiredSegmentLevel ? FindTurret(world, home, type.HighestLevel)
                    : Find(world, home) ?? new(home, home.FindCrateToOpen() is null ? Deeds.Wait : Deeds.Open);
                // Nobody gives his last two away while he can get others. The first base has the next at once, out of a crate: one that
                // lies there is opened before.
                if (step.Deed == Deeds.Fuse && step.Base == home && step.Number >= type.HighestLevel && !home.GetAcceptsTurret(type.NextUpgrade)
                    && home.GetTurretCount(-1, poweredOnly: true) == 2
                    && (TurretFuse.FindKindBelow(home) is not null || home.FindCrateToOpen() is not null)
                    && FindTurret(world, home) is { Deed: not Deeds.Wait } guard)
                    step = guard;
                if (best is null || step.Deed < best.Value.Deed)
                    best = step.Base == home ? step with { For = wanting } : step;
            }
        return best;
    }

    /// <param name="level">Of two that are needed, to become one of the next; otherwise any turret will do.</param>
    private static BaseStep FindTurret(World world, BaseSegment segment, int level = int.MaxValue)
    {
        // Two are worth more than what they make, as long as there is room for others.
        if (FindLike(segment, level) is { } pair && (level < int.MaxValue || segment.FindSlotFor(segment.Position, pair) is null))
            return new(segment, Deeds.Fuse, pair.GlobalLevel);
        // What lies there comes before coins, and so does what is on its way.
        if (segment.FindCrateToOpen() is not null)
            return new(segment, Deeds.Open);
        if (world is { Play: { } play, BaseSegmentSystem.ActiveSegmentCount: > 1 } && FindBargain(play, level) is { } sold && CanBuy(play, segment, sold))
            return segment.Structures.Exists(static structure => structure is ECrate) ? new(segment, Deeds.Open)
                : new(segment, Deeds.Buy, sold.GlobalLevel, Price: play.GetTurretCost(sold, segment).Amount);
        return FindSupply(segment) ?? new(segment, Deeds.Wait, level);
    }

    /// <summary>What is to be bought was not bought yet, can still be paid, and has room.</summary>
    public bool IsOffer => Deed == Deeds.Buy && Base.World is { Play: { } play } world && FindKind(world, Number) is { } kind
        && play.GetTurretCost(kind, Base).Amount == Price && CanBuy(play, Base, kind);

    private static bool CanBuy(Play play, BaseSegment segment, ETurret kind) => segment.GetAcceptsTurret(kind)
        && play.CanAfford(play.GetTurretCost(kind, segment)) && segment.FindSlotFor(segment.Position, kind) is not null;

    /// <summary>The best turret that has another one like it, to be fused with. What comes of them stays there, or is wanted elsewhere.</summary>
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

    /// <summary>Whether the base takes what comes of two such turrets.</summary>
    private static bool Keeps(BaseSegment segment, ETurret turret) =>
        turret.Type is { } type && (turret.SelfLevel + 1 < type.LevelCount || type.NextUpgrade is { } next && segment.GetAcceptsTurret(next));

    /// <summary>Of all kinds up to a level, the one that is worth most for its price. It may be one of a base before, to be fused.</summary>
    private static ETurret? FindBargain(Play play, int level)
    {
        var (best, least) = (default(ETurret), double.MaxValue);
        var kinds = play.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
            if (kinds[i] is ETurret { Type: { } type } kind && kind.GlobalLevel <= level && play.GetIsForCoins(kind)
                && play.GetTurretCost(kind, null).Amount / Math.Pow(NextPrice, kind.GlobalLevel) is var price && price <= least)
                (best, least) = (kind, price);
        return best;
    }

    /// <summary>The kind that has a level of the scale which all turrets share.</summary>
    public static ETurret? FindKind(World? world, int level)
    {
        var kinds = world?.Play?.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
            if (kinds[i] is ETurret { Type: { } type } turret && level >= turret.GlobalLevel && level < turret.GlobalLevel + type.LevelCount)
                return turret;
        return null;
    }

    /// <summary>The name of the turret at a level. Where its kind has several, it tells which: two of them fuse only if they are equal.</summary>
    private static string? FindName(World? world, int level) =>
        FindKind(world, level)?.Type is { } type ? type.LevelCount > 1 ? $"level {level + 1} {type.Name}" : type.Name : null;

    private static bool IsBare(BaseSegment segment) => !segment.Structures.Exists(static structure => structure is ETurret { IsPowered: true });

    private static bool IsRising(World world, BaseSegment segment) => world.UpgradeSystem?.IsUpgrading(segment, segment.Level) == true;

    /// <summary>Whether its turrets are enough for a wave. Where the great lamp burns nothing is better, and nothing more can be had.</summary>
    private static bool IsStrong(BaseSegment segment, WaveConfiguration wave) => segment.GetMegaTurret() is { IsPowered: true }
        || segment.GetStrength(wave) >= (segment.World?.BattleSystem?.GetBattleInstance(segment) is { Result: BattleSystem.Results.Failure } lost
            ? Math.Max(wave.TurretCount, lost.Strength + MoreAfterLoss) : wave.TurretCount);
}
