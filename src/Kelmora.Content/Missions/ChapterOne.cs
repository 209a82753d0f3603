using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>From the shore to the first held wave.</summary>
internal static class ChapterOne
{
    public static void Build(World world, MissionThings things)
    {
        var landing = new MissionMaker(world, "landing", "Land", "Walk inland. Wake nobody.", new(146, 226))
            .Task("walk", "Walk to the dune").Task("dune", "Let the three sit down")
            .Knows("Intro", Intro.Build(world)).Place("Dune", 146, 229).Area("DuneArea", 146, 228, 7).Knows("DuneSleepers", things.Points("DuneSleepers"))
            .Mission;
        var beacon = new MissionMaker(world, "beacon", "One lamp", "Raise the beacon of the old base.", new(150, 206))
            .Task("raise", "Raise the beacon").After(landing).Pays(100)
            .Mission;
        var shift = new MissionMaker(world, "first-shift", "First shift", "Unpack, build, fuse, hold a wave.", new(150, 206))
            .Task("crate", "Open the crate").Task("mint", "Build a Mint").Task("fuse", "Fuse two Popguns").Task("wave", "Power up, and hold the wave")
            .After(beacon).Pays(150)
            .Mission;
        landing.Usages |= MissionV2.MissionUsages.Forced;
        beacon.Usages |= MissionV2.MissionUsages.Forced;
        shift.Usages |= MissionV2.MissionUsages.Forced;
    }
}
