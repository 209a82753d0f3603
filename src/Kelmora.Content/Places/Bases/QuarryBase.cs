/*
 * Turns a fixed plan into a segment that begins in hostile mode, with two hostiles and a gate
 * added. The gate needs the segment of another base, so GameScene.BuildBases has to build the
 * hilltop before this one.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>The third base, in a quarry. Hostile turrets hold it at first.</summary>
internal static class QuarryBase
{
    private static readonly BasePlan Plan = new()
    {
        Name = "Quarry",
        Id = "quarry",
        Description = "Dig here. Somebody did. The main switch is by the road.",
        Pad = StarterLand.Quarry,
        Yaw = 188,
        Begins = BaseSegment.Modes.Hostile,
        Way = "Next: Hilltop at level 3 with a Welder",
        Home = Turrets.Hill,
        TurretSlots = [2, 3, 4, 4, 4],
        BuildingSlots = [3, 4, 4, 4, 4],
        Factor = 8,
        CrateInterval = 1_800,
        HasCrateReady = true,
        CoinsAMinute = [500, 800, 1_200, 2_000, 3_000],
        BeaconPoints = 60,
        Sight = 26,
    };

    public static BaseSegment Build(Play play, BaseSegment hilltop)
    {
        var builder = new BaseBuilder(play, Plan);
        builder.AddHostile(0);
        builder.AddHostile(1);
        // The gate takes its yaw from the plan, so a change of Yaw there reaches the gate as well.
        builder.AddGate("gate", builder.At(180, 19), Plan.Yaw, hilltop);
        return builder.Build();
    }
}
