using Kelmora.Content.Kinds;

namespace Kelmora.Content.Missions;

/// <summary>Uphill, and down into somebody's quarry.</summary>
internal static class ChapterTwo
{
    public static void Build(World world, MissionThings things)
    {
        var windmills = new MissionMaker(world, "windmills", "Three brakes", "The mills on the moor stand still. They are only braked.", new(56, 46))
            .Task("brakes", "Loosen three brakes").Pays(800, 1)
            .Thing("Brake1", MissionProps.Brake(), 48, 42, sound: "lever").Thing("Brake2", MissionProps.Brake(), 58, 38, sound: "lever").Thing("Brake3", MissionProps.Brake(), 64, 52, sound: "lever").Source("Mills", things.Base("hilltop"))
            .Mill("Brake1", 46, 46.5f, 165).Mill("Brake2", 56, 42.5f, 170).Mill("Brake3", 66.5f, 56, 195)
            .Sleepers("MoorSleepers", ZombieKinds.Walker, 60, 46, 6)
            .Mission;
        new MissionMaker(world, "uphill", "Uphill", "A second lamp, with a view.", new(84, 100))
            .Task("raise", "Raise the beacon of Hilltop").After(windmills).Pays(1_500, 2);
        new MissionMaker(world, "mail-run", "Mail run", "Letters for the farm, eleven years late.", new(112, 178))
            .Task("letters", "Fetch the letters").Task("farm", "Bring them to the farm").When(MissionMaker.Level("Hilltop", 2)).Pays(3_000, 1)
            .Thing("PostBox", MissionProps.Letters(), 110, 180, sound: "paper").Place("Farm", 342, 172).Area("FarmArea", 342, 172, 9);
        new MissionMaker(world, "black-box", "Black box", "Guard the Engineer's back at the plane.", new(152, 62))
            .Task("plane", "Go to the plane").Task("guard", "Keep them off").When(MissionMaker.Level("Hilltop", 2)).Pays(6_000, 1)
            .Place("Plane", 152, 66).Area("PlaneArea", 152, 64, 13).Sleepers("PlaneSleepers", ZombieKinds.Crawler, 150, 50, 8);
        var noise = new MissionMaker(world, "quarry-noise", "Noise", "Find out who is drilling.", new(158, 128))
            .Task("listen", "Follow the noise").When(MissionMaker.Level("Hilltop", 3)).Pays(10_000, 2)
            .Place("Noise", 158, 134).Area("NoiseArea", 158, 134, 7)
            .Mission;
        new MissionMaker(world, "toll-road", "Toll road", "Silence the turrets, and take the quarry.", new(158, 112))
            .Task("quarry", "Raise the beacon of the Quarry").After(noise).Pays(15_000, 2)
            .Thing("MainSwitch", MissionProps.MainSwitch(), 155.6f, 130.4f, 188, "main switch")
            .Powers(things.Base("quarry"), MissionMaker.Level("Hilltop", 1));
        new MissionMaker(world, "bloom", "Hay fever", "Cut back what grows in the valley.", new(190, 95))
            .Task("valley", "Go down into the valley").Task("weed", "Weed, from a distance").When(MissionMaker.Level("Hilltop", 4)).Pays(20_000, 1)
            .Knows("QuarryBloom", things.Found("Quarry bloom")).Knows("ValleyBloom", things.Found("Valley bloom"))
            .Place("Bloom", 190, 95).Area("BloomArea", 190, 95, 5).Sleepers("BloomSleepers", ZombieKinds.Bloomer, 190, 113, 5, 3);
        new MissionMaker(world, "long-shot", "Long shot", "Two Welders, one theory.", new(84, 100))
            .Task("wake", "Fuse two Welders, and wake the Ridge").When(MissionMaker.Level("Hilltop", 5)).Pays(30_000, 2);
    }
}
