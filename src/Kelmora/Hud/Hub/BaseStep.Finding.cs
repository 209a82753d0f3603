using Kelmora.Bases;
using Kelmora.Menus;
using Kelmora.Missions;

namespace Kelmora.Hud;

// First the levels that only take time, then waves, then the next lamp. What one base lacks may have to be made in another.
internal readonly partial record struct BaseStep
{
    // Each kind of turret is worth so much more than the one before, and a wave takes so many of the kind that it asks for:
    // nearly two, or two and a half where somebody leads it. One and a half held in trials, but not wherever players put them.
    private const double NextKind = 1.8;
    private const double Enough = 1.8;
    private const double EnoughForBoss = 2.4;

    /// <summary>None while a wave is fought, and when nothing is left to win.</summary>
    public static BaseStep? Find(World world)
    {
        var bases = world.BaseSegmentSystem?.BaseSegments;
        for (var i = 0; i < bases?.Count; i++)
            if (FindBare(world, bases[i]) is { } bare)
                return bare;
        // What the next lamp waits for comes before waves that cannot be held yet.
        BaseStep? wave = null, weak = null, lamp = null;
        for (var i = 0; i < bases?.Count; i++)
        {
            if (!bases[i].IsActivated || Find(world, bases[i]) is not { } step)
                continue;
            // It grows while other things are done, and nobody has to sit and wait for it later.
            if (step.Kind == Kinds.Upgrade)
                return step;
            if (step.Kind == Kinds.PowerUp)
                wave ??= step;
            else
                weak ??= step;
        }
        if (wave is not null)
            return wave;
        for (var i = 0; i < bases?.Count; i++)
            if (!bases[i].IsActivated)
                lamp ??= FindForMission(world, bases[i]);
        for (var i = 0; i < bases?.Count; i++)
            lamp ??= FindForTurret(world, bases[i]);
        // Unless nothing can be done for that but wait.
        return lamp is { Way: not Ways.Wait, Kind: not Kinds.Rises } ? lamp : weak ?? lamp;
    }

    /// <summary>Somebody always comes, and there nothing shoots yet.</summary>
    public static BaseStep? FindBare(World world, BaseSegment? segment) =>
        world.BaseSegmentSystem is { ActiveSegmentCount: > 1 } && segment is { IsActivated: true } && !segment.Structures.Exists(static structure => structure is ETurret)
            && FindWay(segment, isToFuse: false) == Ways.OpenCrate ? new(segment, Kinds.Strengthen, Way: Ways.OpenCrate) : null;

    /// <summary>The same for one base.</summary>
    public static BaseStep? Find(World world, BaseSegment segment)
    {
        if (segment.Level + 1 >= BaseSegment.LevelCount || world.UpgradeSystem?.IsUpgrading(segment, segment.Level) == true)
            return null;
        var wave = world.BattleSystem?.GetUnlockedLevel(segment) ?? 0;
        if (segment.BattleConfiguration?.GetWaveConfig(wave) is not { } next || wave >= segment.BattleConfiguration.Waves.Length)
            return FindFirstTurret(world, segment) ?? new(segment, Kinds.Upgrade);
        if (FindLack(world, segment) is { } lack)
            return lack;
        if (IsStrong(segment, next))
            return new(segment, Kinds.PowerUp, wave + 1);
        var more = Strengthen(world, segment);
        // A first wave may be held by whatever shoots: nobody has to sit and wait before it.
        return wave == 0 && world.BaseSegmentSystem is { ActiveSegmentCount: > 1 } && (more.Kind == Kinds.Rises || more.Way == Ways.Wait)
            && segment.Structures.Exists(static structure => structure is ETurret { IsPowered: true }) ? new(segment, Kinds.PowerUp, wave + 1, Ways.Wait) : more;
    }

    /// <summary>Nothing shoots there, and nothing that could is for sale: it has to be made elsewhere.</summary>
    private static BaseStep? FindFirstTurret(World world, BaseSegment segment) =>
        segment.IsActivated && !segment.Structures.Exists(static structure => structure is ETurret or ECrate) && !Sells(world, segment) ? FindSupply(world, segment) : null;

    /// <summary>Without that its next wave does not come.</summary>
    public static BaseStep? FindLack(World world, BaseSegment segment)
    {
        var needed = segment.BattleConfiguration?.GetWaveConfig(world.BattleSystem?.GetUnlockedLevel(segment) ?? 0)?.RequiredTurretLevel ?? 0;
        if (segment.GetMaxTurretLevel(poweredOnly: true) >= needed)
            return null;
        if (FindKind(world, needed - 1) is not { } kind || segment.GetAcceptsTurret(kind))
            return FindFuse(world, segment, needed - 1);
        // It may have come already.
        return FindWay(segment, isToFuse: true) == Ways.OpenCrate ? new(segment, Kinds.Strengthen, Way: Ways.OpenCrate) : FindSupply(world, segment);
    }

    /// <summary>Its next wave would come, and may well get through. The first one is held by whatever shoots.</summary>
    public static BaseStep? FindWeakness(World world, BaseSegment segment) =>
        world.BattleSystem?.GetUnlockedLevel(segment) > 0 && Find(world, segment) is { } step && !(step.AtBeacon && step.Base == segment) ? step : null;

    /// <summary>The mission that leads to a base may wait for a better turret.</summary>
    public static BaseStep? FindForMission(World world, BaseSegment segment)
    {
        var missions = world.MissionSystemV2;
        for (var i = 0; i < missions?.AllMissions.Count; i++)
            if (missions.AllMissions[i] is { TurretLevelRequirements: var needs } mission && ReferenceEquals(mission.LeadsTo, segment)
                && !missions.GetIsMissionComplete(mission) && missions.GetIsMissionDependenciesSatisfied(mission) && !needs.IsReady(world.ComputeCumulativeTurretLevel4())
                && (int)MathF.Round(needs.TurretLevel) - 1 is var number && FindKind(world, number) is { Type.NextUpgrade: { } next } kind
                && TurretFuse.FindSegmentFor(kind, world) is { IsActivated: true } home)
                return FindPair(world, home, next, number);
        return null;
    }

    /// <summary>A dark base that hands can't raise waits for a turret of its own.</summary>
    public static BaseStep? FindForTurret(World world, BaseSegment segment) =>
        segment is { IsActivated: false, IsHostile: false, Activators: [{ EnablePlayerActivation: false }, ..] } ? FindSupply(world, segment) : null;

    /// <summary>One drag right here lights a lamp. Another base may ask for more, but the player looks at this one.</summary>
    public static BaseStep? FindLampMadeAt(World world, BaseSegment? segment)
    {
        var bases = world.BaseSegmentSystem?.BaseSegments;
        for (var i = 0; segment is not null && i < bases?.Count; i++)
            if (FindForTurret(world, bases[i]) is { Kind: Kinds.Fuse, Way: Ways.Drag } step && step.Base == segment && step.FindGift(world)?.Other == bases[i])
                return step;
        return null;
    }

    /// <summary>Two of the best kind of another base make the first kind of this one.</summary>
    private static BaseStep? FindSupply(World world, BaseSegment segment)
    {
        var kinds = world.Play?.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
        {
            if (kinds[i] is not ETurret { Type: { NextUpgrade: { } next } type } kind || segment.GetAcceptsTurret(kind) || !segment.GetAcceptsTurret(next)
                || TurretFuse.FindSegmentFor(kind, world) is not { IsActivated: true } home)
                continue;
            return FindPair(world, home, next, kind.GlobalLevel + type.LevelCount - 1);
        }
        return null;
    }

    /// <summary>Two become one of the next kind only where the base is strong enough for that.</summary>
    private static BaseStep? FindPair(World world, BaseSegment home, ETurret next, int number) =>
        home.Level >= (next.Type?.RequiredSegmentLevel ?? 0) ? FindFuse(world, home, number)
            : world.UpgradeSystem?.IsUpgrading(home, home.Level) == true ? new(home, Kinds.Rises, number)
            : Find(world, home);

    private static BaseStep? FindFuse(World world, BaseSegment home, int number)
    {
        var like = FindLike(home);
        // Two that are there already need no crate.
        var way = like?.GlobalLevel >= number ? Ways.Drag : FindWay(home, isToFuse: true);
        // Two of a kind below bring one of those that are wanted.
        if (way == Ways.Drag && like is not null)
            number = like.GlobalLevel;
        return (way == Ways.Wait && !Sells(world, home) ? FindSupply(world, home) : null) ?? new(home, Kinds.Fuse, number, way);
    }

    /// <summary>More turrets, from wherever they are to be had at once.</summary>
    public static BaseStep Strengthen(World world, BaseSegment segment)
    {
        var way = FindWay(segment, isToFuse: false);
        return (way == Ways.Wait && !Sells(world, segment) ? FindSupply(world, segment) : null) ?? new(segment, Kinds.Strengthen, Way: way);
    }

    /// <param name="isToFuse">A better turret is wanted, not just more of them.</param>
    private static Ways FindWay(BaseSegment segment, bool isToFuse)
    {
        if (segment.FindCrateToOpen() is not null)
            return Ways.OpenCrate;
        if (!isToFuse && segment.World is { BaseSegmentSystem.ActiveSegmentCount: > 1 } world && Sells(world, segment, atOnce: true))
            return Ways.Buy;
        return FindLike(segment) is not null ? Ways.Drag : Ways.Wait;
    }

    /// <summary>The best of those that have another one like them, to be fused with.</summary>
    private static ETurret? FindLike(BaseSegment segment)
    {
        ETurret? best = null;
        foreach (var one in segment.Structures)
            foreach (var other in segment.Structures)
                if (one is ETurret { IsPowered: true, Type: { } type } turret && turret.GlobalLevel > (best?.GlobalLevel ?? -1) && turret.CanFuseWith(other)
                    && (turret.SelfLevel + 1 < type.LevelCount || segment.Level >= (type.NextUpgrade?.Type?.RequiredSegmentLevel ?? 0)))
                    best = turret;
        return best;
    }

    /// <summary>Something that shoots is to be had there for coins.</summary>
    /// <param name="atOnce">The coins are there, and room for it, too.</param>
    private static bool Sells(World world, BaseSegment segment, bool atOnce = false)
    {
        if (world.Play is not { TurretTypes.Buildings: { } kinds } play)
            return false;
        for (var i = 0; i < kinds.Count; i++)
            if (kinds[i] is ETurret { Type: { } type } kind && segment.GetAcceptsTurret(kind) && play.GetIsForCoins(kind)
                && (!atOnce || TA_Upgrade.GetGrownCost(type, play) is var price && play.CanAfford(price) && segment.FindSlotFor(segment.Position, kind) is not null))
                return true;
        return false;
    }

    public static ETurret? FindKind(World world, int level)
    {
        var kinds = world.Play?.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
            if (kinds[i] is ETurret { Type: { } type } turret && level >= turret.GlobalLevel && level < turret.GlobalLevel + type.LevelCount)
                return turret;
        return null;
    }

    private static bool IsStrong(BaseSegment segment, WaveConfiguration wave)
    {
        // Nothing is better, and nothing more can be had.
        if (segment.GetMegaTurret() is { IsPowered: true })
            return true;
        var strength = 0d;
        foreach (var structure in segment.Structures)
            if (structure is ETurret { IsPowered: true } turret)
                strength += Math.Pow(NextKind, turret.GlobalLevel - wave.RequiredTurretLevel);
        return strength >= (wave.BossTemplate is null ? Enough : EnoughForBoss);
    }
}
