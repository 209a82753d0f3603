using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>What moves the game on in its bases, and where it is done.</summary>
/// <param name="Number">Of the wave that comes next, or the kind of turret that two are needed of.</param>
internal readonly partial record struct BaseStep(BaseSegment Base, BaseStep.Kinds Kind, int Number = 0, BaseStep.Ways Way = default)
{
    public enum Kinds
    {
        Fuse,
        Strengthen,
        PowerUp,
        Upgrade,

        /// <summary>It is being raised, and something waits for that.</summary>
        Rises,
    }

    /// <summary>How turrets become more, or better.</summary>
    public enum Ways
    {
        OpenCrate,
        Drag,
        Buy,
        Wait,
    }

    /// <summary>Nothing shoots there yet. With the first turret the step is another one, and is told anew.</summary>
    private bool IsBare { get; } = !Base.Structures.Exists(static structure => structure is ETurret);

    /// <summary>It is done there; otherwise among the turrets.</summary>
    public bool AtBeacon => Kind is Kinds.PowerUp or Kinds.Upgrade or Kinds.Rises;

    public string GetTitle(World world) => Kind switch
    {
        Kinds.Fuse when world.BaseSegmentSystem is { ActiveSegmentCount: > 1 } => $"Fuse two {FindKind(world, Number)?.Type?.Name}s at {Base.Configuration.Name}",
        Kinds.Fuse => $"Fuse two {FindKind(world, Number)?.Type?.Name}s",
        Kinds.Strengthen => $"Strengthen {Base.Configuration.Name}",
        Kinds.PowerUp => $"Power up {Base.Configuration.Name}",
        Kinds.Rises => $"{Base.Configuration.Name} gets stronger",
        _ => $"Upgrade {Base.Configuration.Name}",
    };

    public string GetNote(World world) => (Kind, Way) switch
    {
        (Kinds.Upgrade, _) => "At its beacon. It takes a while",
        (Kinds.PowerUp, Ways.Wait) => $"Try wave {Number}. It can be called again",
        (Kinds.PowerUp, _) => $"Call wave {Number} at its beacon",
        (Kinds.Rises, _) when DescribeGift(world) is { } gift => $"Then fuse {gift}",
        (Kinds.Rises, _) => $"Then fuse two {FindKind(world, Number)?.Type?.Name}s there",
        (Kinds.Strengthen, Ways.OpenCrate) when IsBare => "No turret there. Open the crate",
        (_, Ways.OpenCrate) => "First open the crate",
        (Kinds.Fuse, Ways.Drag) when DescribeGift(world) is { } gift => $"Makes {gift}",
        (_, Ways.Drag) => "Drag like onto like",
        (_, Ways.Buy) => "Buy one under \"Turrets\"",
        _ => "Crates and the shop bring more",
    };

    /// <summary>Both, for a text that goes on in sentences.</summary>
    public string Describe(World world) => $"{GetTitle(world)}. {GetNote(world)}.";

    private string? DescribeGift(World world) =>
        FindGift(world) is var (made, other) ? $"a {made.Name} {(other.IsActivated ? "for" : "to wake")} {other.Configuration.Name}" : null;

    /// <summary>What two of the kind make for another base; none where the turret stays.</summary>
    private (ETurret Made, BaseSegment Other)? FindGift(World world) =>
        FindKind(world, Number) is { Type: { NextUpgrade: { } next } type } kind && Number == kind.GlobalLevel + type.LevelCount - 1
            && TurretFuse.FindSegmentFor(next, world) is { } other && other != Base ? (next, other) : null;
}
