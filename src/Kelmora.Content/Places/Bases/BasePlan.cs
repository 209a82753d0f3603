using Kelmora.Bases;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>What tells one base from another. <see cref="BaseBuilder"/> makes it stand.</summary>
internal sealed record BasePlan
{
    public required string Name { get; init; }
    public required string Id { get; init; }
    public required string Description { get; init; }
    public required LandPlan.Pad Pad { get; init; }

    /// <summary>Where its ramp leads: 0 is south.</summary>
    public float Yaw { get; init; }

    public BaseSegment.Modes Begins { get; init; } = BaseSegment.Modes.Disabled;

    /// <summary>What lights it, told while it is dark.</summary>
    public string Way { get; init; } = "";

    /// <summary>The turrets at home here.</summary>
    public required string Home { get; init; }

    /// <summary>How many slots are open at each level.</summary>
    public required int[] TurretSlots { get; init; }
    public required int[] BuildingSlots { get; init; }

    /// <summary>How many of the turret slots take crates.</summary>
    public int CrateSlots { get; init; } = 1;

    /// <summary>What buildings cost and earn here, as against the first base.</summary>
    public float Factor { get; init; } = 1;

    /// <summary>Seconds from one crate to the next; 0 for none.</summary>
    public float CrateInterval { get; init; }

    /// <summary>The first one comes at once to whoever lights the base, or has lit it before any came there.</summary>
    public bool HasCrateReady { get; init; }

    public required int[] CoinsAMinute { get; init; }
    public int BeaconPoints { get; init; } = 100;

    /// <summary>It can be raised by hand.</summary>
    public bool IsRaisedByHand { get; init; } = true;

    public bool CallsMob { get; init; } = true;
    public int Sight { get; init; } = 36;
}
