using Kelmora.Bases;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>The differences between one base and another. <see cref="BaseBuilder"/> builds a base from them.</summary>
internal sealed record BasePlan
{
    public required string Name { get; init; }
    public required string Id { get; init; }
    public required string Description { get; init; }
    public required LandPlan.Pad Pad { get; init; }

    /// <summary>The direction of the ramp, in degrees; 0 is south.</summary>
    public float Yaw { get; init; }

    public BaseSegment.Modes Begins { get; init; } = BaseSegment.Modes.Disabled;

    /// <summary>The text that tells the player how to light the base, while it is dark.</summary>
    public string Way { get; init; } = "";

    /// <summary>The keyword of the turrets that the base takes.</summary>
    public required string Home { get; init; }

    /// <summary>The number of slots that are open at each level.</summary>
    public required int[] TurretSlots { get; init; }
    public required int[] BuildingSlots { get; init; }

    /// <summary>How many of the turret slots take crates.</summary>
    public int CrateSlots { get; init; } = 1;

    /// <summary>The factor on what buildings cost and earn here, compared with the first base.</summary>
    public float Factor { get; init; } = 1;

    /// <summary>Seconds from one crate to the next; 0 for none.</summary>
    public float CrateInterval { get; init; }

    /// <summary>
    /// Whether the first crate comes as soon as the base is lit, or at once if the base was already lit in an older
    /// save.
    /// </summary>
    public bool HasCrateReady { get; init; }

    public required int[] CoinsAMinute { get; init; }
    public int BeaconPoints { get; init; } = 100;

    /// <summary>Whether a soldier can raise the beacon by hand.</summary>
    public bool IsRaisedByHand { get; init; } = true;

    public bool CallsMob { get; init; } = true;
    public int Sight { get; init; } = 36;
}
