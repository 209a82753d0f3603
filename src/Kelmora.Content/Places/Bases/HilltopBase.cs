/*
 * Keeps the fixed plan of one base and turns it into a segment through a BaseBuilder, with a fence
 * added before the build. GameScene.BuildBases hands the returned segment to QuarryBase.Build, so
 * this base has to be built first.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>The second base, on a windy hill.</summary>
internal static class HilltopBase
{
    /// <summary>
    /// The three lists hold five entries each, as in the other bases' plans.
    /// </summary>
    private static readonly BasePlan Plan = new()
    {
        Name = "Hilltop",
        Id = "hilltop",
        Description = "Wind: yes. Light: once the mills on the moor turn.",
        Pad = StarterLand.Hilltop,
        Yaw = 107,
        Way = "Next: a Nailer at Shore",
        Home = Turrets.Hill,
        TurretSlots = [4, 5, 6, 7, 8],
        BuildingSlots = [4, 5, 6, 6, 6],
        Factor = 5,
        CrateInterval = 900,
        CoinsAMinute = [300, 500, 800, 1_200, 2_000],
        BeaconPoints = 100,
        Sight = 36,
    };

    public static BaseSegment Build(Play play)
    {
        var builder = new BaseBuilder(play, Plan);
        builder.AddFence("pickets", 20, 10);
        return builder.Build();
    }
}
