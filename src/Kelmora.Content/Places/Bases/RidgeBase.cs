/*
 * Turns a fixed plan into the segment of one base, with two bunkers, a fence and a piece of free
 * ground added before the builder finishes.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>The fourth base, which is lit from afar.</summary>
internal static class RidgeBase
{
    private static readonly BasePlan Plan = new()
    {
        Name = "Ridge",
        Id = "ridge",
        Description = "Two bunkers and a view of everything that comes.",
        Pad = StarterLand.Ridge,
        Yaw = 211,
        Way = "Next: fuse Welders at Hilltop, level 4",
        Home = Turrets.High,
        TurretSlots = [4, 5, 6, 7, 8],
        BuildingSlots = [4, 5, 6, 6, 6],
        Factor = 15,
        CrateInterval = 3_900,
        CoinsAMinute = [2_000, 3_000, 5_000, 8_000, 12_000],
        BeaconPoints = 150,
        IsRaisedByHand = false,
        Sight = 36,
    };

    public static BaseSegment Build(Play play)
    {
        var builder = new BaseBuilder(play, Plan);
        // The numbers of the two bunkers, 150 and 210, lie 30 to either side of 180. Change both
        // alike to keep the pair even.
        builder.AddBunker("west", 150);
        builder.AddBunker("east", 210);
        builder.AddFence("fence", 330, 14);
        builder.AddFreeGround(239, 12, 8, 1);
        return builder.Build();
    }
}
