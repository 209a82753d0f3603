using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>What moves the game on in its bases: the first one that can still grow, and what it waits for.</summary>
/// <param name="AtBeacon">It is done there; otherwise among the turrets.</param>
internal readonly record struct BaseStep(BaseSegment Base, BaseStep.Kinds Kind, string Title, string Note, bool AtBeacon)
{
    // Each kind of turret is worth so much more than the one before, and a wave takes so many of the kind that it asks for.
    private const double NextKind = 1.8;
    private const double Enough = 2.4;

    // Asked several times a second, the answer is mostly the last one.
    private static readonly Phrase Titles = new();
    private static readonly Phrase Notes = new();

    public enum Kinds
    {
        Fuse,
        Strengthen,
        PowerUp,
        Raise,
    }

    /// <summary>None while a wave is fought, and when nothing is left to win.</summary>
    public static BaseStep? Find(World world)
    {
        var bases = world.BaseSegmentSystem?.BaseSegments;
        for (var i = 0; i < bases?.Count; i++)
            if (bases[i].IsActivated && Find(world, bases[i]) is { } step)
                return step;
        return null;
    }

    private static BaseStep? Find(World world, BaseSegment segment)
    {
        var name = segment.Configuration.Name;
        if (segment.Level + 1 >= BaseSegment.LevelCount || world.UpgradeSystem?.IsUpgrading(segment, segment.Level) == true)
            return null;
        var wave = world.BattleSystem?.GetUnlockedLevel(segment) ?? 0;
        if (segment.BattleConfiguration?.GetWaveConfig(wave) is not { } next || wave >= segment.BattleConfiguration.Waves.Length)
            return new(segment, Kinds.Raise, Titles.Join("Raise ", name), "At its beacon, for coins", AtBeacon: true);
        if (segment.GetMaxTurretLevel(poweredOnly: true) < next.RequiredTurretLevel)
            return new(segment, Kinds.Fuse, Titles.Join("Fuse two ", FindTurret(world, next.RequiredTurretLevel - 1), "s"), Advise(segment, isToFuse: true), AtBeacon: false);
        return IsStrong(segment, next.RequiredTurretLevel)
            ? new(segment, Kinds.PowerUp, Titles.Join("Power up ", name), Notes.Join("Call wave ", (wave + 1).ToString(), " at its beacon"), AtBeacon: true)
            : new(segment, Kinds.Strengthen, Titles.Join("Strengthen ", name), Advise(segment, isToFuse: false), AtBeacon: false);
    }

    /// <summary>How its turrets become more, or better.</summary>
    private static string Advise(BaseSegment segment, bool isToFuse)
    {
        if (segment.Structures.Exists(static structure => structure is ECrate crate && crate.CanBeOpened()))
            return "Open the crate";
        if (isToFuse && HasPair(segment))
            return "Drag like onto like";
        if (segment.GetIsCrateDeliveryBlocked())
            return "Free a front ring for crates";
        return !isToFuse && HasPair(segment) ? "Drag like onto like" : "Crates and the shop bring more";
    }

    private static bool HasPair(BaseSegment segment)
    {
        foreach (var one in segment.Structures)
            foreach (var other in segment.Structures)
                if (one is ETurret { IsPowered: true } turret && turret.CanFuseWith(other))
                    return true;
        return false;
    }

    private static string? FindTurret(World world, int level)
    {
        var kinds = world.Play?.TurretTypes?.Buildings;
        for (var i = 0; i < kinds?.Count; i++)
            if (kinds[i] is ETurret { Type: { } type } turret && level >= turret.GlobalLevel && level < turret.GlobalLevel + type.LevelCount)
                return type.Name;
        return "turret";
    }

    private static bool IsStrong(BaseSegment segment, int level)
    {
        var strength = 0d;
        foreach (var structure in segment.Structures)
            if (structure is ETurret { IsPowered: true } turret)
                strength += Math.Pow(NextKind, turret.GlobalLevel - level);
        return strength >= Enough;
    }
}
