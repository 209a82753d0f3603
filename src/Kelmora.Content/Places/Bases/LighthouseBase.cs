/*
 * Turns a fixed plan into the segment of one base, with a great lamp and a piece of free ground
 * added to the builder before it builds.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>The last base. Its lamp brings the ferry in.</summary>
internal static class LighthouseBase
{
    /// <summary>
    /// BuildBattles looks for the FileId "lighthouse", spelled like this Id, to tell BattleSkies
    /// whose last wave brings the night. CrateInterval is left out here, so BasePlan's default
    /// holds.
    /// </summary>
    private static readonly BasePlan Plan = new()
    {
        Name = "Lighthouse",
        Id = "lighthouse",
        Description = "Lit it every night. Nobody said thanks.",
        Pad = StarterLand.Lighthouse,
        Yaw = 41,
        Way = "Next: fuse Threshers at Ridge, level 4",
        Home = Turrets.Sea,
        TurretSlots = [4, 4, 4, 5, 6],
        BuildingSlots = [3, 4, 5, 5, 5],
        Factor = 50,
        CoinsAMinute = [10_000, 15_000, 25_000, 40_000, 60_000],
        BeaconPoints = 200,
        IsRaisedByHand = false,
        Sight = 50,
    };

    public static BaseSegment Build(Play play)
    {
        var builder = new BaseBuilder(play, Plan);
        builder.AddGreatLamp(0);
        builder.AddFreeGround(90, 8, 6, 1);
        return builder.Build();
    }
}
