/*
 * Turns a fixed plan into the segment of one base, and adds a first crate, a shed with a light,
 * several lamps and a sight before the builder finishes. Yaw, Way and Factor are left out of the
 * plan, so BasePlan's defaults hold.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;

namespace Kelmora.Content.Places;

/// <summary>The first base, between the beach and the road.</summary>
internal static class ShoreBase
{
    private static readonly BasePlan Plan = new()
    {
        Name = "Shore",
        Id = "shore",
        Description = "Sea view. Some sand in everything.",
        Pad = StarterLand.Shore,
        Home = Turrets.Yard,
        TurretSlots = [4, 5, 6, 6, 6],
        BuildingSlots = [4, 5, 6, 6, 6],
        CrateSlots = 2,
        CrateInterval = 45,
        CoinsAMinute = [60, 120, 240, 400, 600],
        BeaconPoints = 40,
        CallsMob = false,
        Sight = 42,
    };

    public static BaseSegment Build(Play play)
    {
        var builder = new BaseBuilder(play, Plan);
        builder.AddFirstCrate();
        // The shed's place is reckoned from the pad's radius plus 3, so it moves when the pad is
        // resized. The lamps and the sight below have fixed places and do not.
        builder.AddWithLight(Structures.LampShed, builder.At(118, Plan.Pad.Radius + 3), 200);
        builder.AddFarLamp(new(-13.2f, 0, -6));
        builder.AddFarLamp(new(-9, 0, 26));
        builder.AddGateLamps(new(0, 0, -16), 0);
        // The player sees where he has landed, from the jetty to the yard.
        builder.AddSight(new(-5, 0, 19), 45);
        return builder.Build();
    }
}
