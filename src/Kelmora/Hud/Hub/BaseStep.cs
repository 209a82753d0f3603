using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>What moves the game on in its bases: the first one that can still grow, and what it waits for.</summary>
/// <param name="Number">Of the wave that comes next, or the kind of turret that is missing.</param>
internal readonly record struct BaseStep(BaseSegment Base, BaseStep.Kinds Kind, int Number = 0, BaseStep.Ways Way = default)
{
    // Each kind of turret is worth so much more than the one before, and a wave takes so many of the kind that it asks for.
    private const double NextKind = 1.8;
    private const double Enough = 2.4;

    public enum Kinds
    {
        Fuse,
        Strengthen,
        PowerUp,
        Raise,
    }

    /// <summary>How turrets become more, or better.</summary>
    public enum Ways
    {
        OpenCrate,
        Drag,
        FreeRing,
        Wait,
    }

    /// <summary>It is done there; otherwise among the turrets.</summary>
    public bool AtBeacon => Kind is Kinds.PowerUp or Kinds.Raise;

    /// <summary>None while a wave is fought, and when nothing is left to win.</summary>
    public static BaseStep? Find(World world)
    {
        var bases = world.BaseSegmentSystem?.BaseSegments;
        for (var i = 0; i < bases?.Count; i++)
            if (bases[i].IsActivated && Find(world, bases[i]) is { } step)
                return step;
        return null;
    }

    public string GetTitle(World world) => Kind switch
    {
        Kinds.Fuse => $"Fuse two {FindTurret(world, Number)}s",
        Kinds.Strengthen => $"Strengthen {Base.Configuration.Name}",
        Kinds.PowerUp => $"Power up {Base.Configuration.Name}",
        _ => $"Raise {Base.Configuration.Name}",
    };

    public string GetNote() => (Kind, Way) switch
    {
        (Kinds.Raise, _) => "At its beacon, for coins",
        (Kinds.PowerUp, _) => $"Call wave {Number} at its beacon",
        (_, Ways.OpenCrate) => "Open the crate",
        (_, Ways.Drag) => "Drag like onto like",
        (_, Ways.FreeRing) => "Free a front ring for crates",
        _ => "Crates and the shop bring more",
    };

    /// <summary>The same for one base.</summary>
    public static BaseStep? Find(World world, BaseSegment segment)
    {
        if (segment.Level + 1 >= BaseSegment.LevelCount || world.UpgradeSystem?.IsUpgrading(segment, segment.Level) == true)
            return null;
        var wave = world.BattleSystem?.GetUnlockedLevel(segment) ?? 0;
        if (segment.BattleConfiguration?.GetWaveConfig(wave) is not { } next || wave >= segment.BattleConfiguration.Waves.Length)
            return new(segment, Kinds.Raise);
        if (segment.GetMaxTurretLevel(poweredOnly: true) < next.RequiredTurretLevel)
            return new(segment, Kinds.Fuse, next.RequiredTurretLevel - 1, FindWay(segment, isToFuse: true));
        return IsStrong(segment, next.RequiredTurretLevel)
            ? new(segment, Kinds.PowerUp, wave + 1)
            : new(segment, Kinds.Strengthen, Way: FindWay(segment, isToFuse: false));
    }

    /// <param name="isToFuse">A better turret is wanted, not just more of them.</param>
    private static Ways FindWay(BaseSegment segment, bool isToFuse)
    {
        if (segment.Structures.Exists(static structure => structure is ECrate crate && crate.CanBeOpened()))
            return Ways.OpenCrate;
        var hasPair = HasPair(segment);
        return hasPair && isToFuse ? Ways.Drag
            : segment.GetIsCrateDeliveryBlocked() ? Ways.FreeRing
            : hasPair ? Ways.Drag
            : Ways.Wait;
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
        // Nothing is better, and nothing more can be had.
        if (segment.GetMegaTurret() is { IsPowered: true })
            return true;
        var strength = 0d;
        foreach (var structure in segment.Structures)
            if (structure is ETurret { IsPowered: true } turret)
                strength += Math.Pow(NextKind, turret.GlobalLevel - level);
        return strength >= Enough;
    }
}
