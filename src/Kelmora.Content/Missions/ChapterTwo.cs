/*
 * Builds the missions from the moor to the quarry. Uphill waits for windmills and toll-road for
 * quarry-noise, so the first of each pair is kept in a variable; mail-run, black-box, bloom and
 * long-shot wait for a level of Hilltop. The chapter also sets what powers two bases: Source does
 * it for Hilltop, Powers for the quarry. Both write the base's single PowerSource, so a second
 * such call on the same base would replace the first.
 */
using Kelmora.Content.Kinds;

namespace Kelmora.Content.Missions;

/// <summary>Uphill to Hilltop, and down into the quarry.</summary>
internal static class ChapterTwo
{
    public static void Build(World world, MissionThings things)
    {
        // The brakes have to be registered before Source and Mill, which find them by name. Source
        // keeps Hilltop dark until all three are loosened, while each Mill follows its own brake.
        // The mills stand 4.7 to 4.9 units from their brakes; as a tower has a radius of 1.7,
        // about 3 units stay free to reach the brake.
        var windmills = new MissionMaker(world, "windmills", "Three brakes", "The mills on the moor stand still. They are only braked.", new(56, 46))
            .Task("brakes", "Loosen three brakes").Pays(800, 1).LeadsTo(things.Base("hilltop"))
            .Fixture("Brake1", MissionProps.Brake(), 48, 42, sound: "lever").Fixture("Brake2", MissionProps.Brake(), 58, 38, sound: "lever")
            .Fixture("Brake3", MissionProps.Brake(), 64, 52, sound: "lever").Source("Mills", things.Base("hilltop"), "Brake1", "Brake2", "Brake3")
            .Mill("Brake1", 46, 46.5f, 165).Mill("Brake2", 56, 42.5f, 170).Mill("Brake3", 66.5f, 56, 195)
            .Sleepers("MoorSleepers", ZombieKinds.Walker, 60, 46, 6)
            .Mission;
        new MissionMaker(world, "uphill", "Uphill", "A second lamp, with a view.", new(84, 100))
            .Task("raise", "Raise the beacon of Hilltop").After(windmills).Pays(1_500, 2).ByHand().LeadsTo(things.Base("hilltop"));
        // The hero wears the MailSack from the PostBox until the whole mission is complete, not
        // just until the last delivery point is near. The boxes swap an empty model for a full
        // one. The Queue's centre is 8.6 units from the RoadBox and its sleepers lie within 3.8 of
        // that, so the box stays at least 4.8 away from them.
        new MissionMaker(world, "mail-run", "Mail run", "Letters for the east, eleven years late.", new(112, 178))
            .Task("letters", "Fetch the letters").Task("caravans", "One for the red caravan").Task("crossing", "One for the crossroads")
            .Task("farm", "The rest is for the farm")
            .When(MissionMaker.Level("Hilltop", 2)).Pays(3_000, 1).Takes(60)
            .Knows("Buggy", things.Vehicle("Buggy"))
            .Thing("PostBox", MissionProps.Letters(), 110, 180, rest: MissionProps.PostBox(), sound: "paper").Carried(Wardrobe.MailSack)
            .Thing("CaravanBox", MissionProps.LetterBox(isFull: false), 231, 189, 160, MissionProps.LetterBox(isFull: true), sound: "paper")
            .Area("CaravanArea", 231, 187, 8)
            .Thing("RoadBox", MissionProps.LetterBox(isFull: false), 313, 156, 200, MissionProps.LetterBox(isFull: true), sound: "paper")
            .Area("RoadArea", 313, 154, 8).Sleepers("Queue", ZombieKinds.Crawler, 318, 163, 5, 4)
            .Thing("Nest", MissionProps.Nest(hasHen: true), 342, 172, 150, MissionProps.Nest(hasHen: false), sound: "hens");
        // The three groups lie on different sides of the Plane, their centres 20 to 22 units away.
        // The first two use the default radius of 6; the Crew, with 8 the largest, is packed into
        // 5.
        new MissionMaker(world, "black-box", "Black box", "Guard the Engineer's back at the plane.", new(150, 194))
            .Task("fetch", "Fetch the Engineer").Task("plane", "Bring him to the plane").Task("guard", "Keep them off him")
            .When(MissionMaker.Level("Hilltop", 2)).Pays(6_000, 1).Takes(90)
            .Area("YardArea", 150, 194, 9).Place("Plane", 152, 66).Area("PlaneArea", 152, 64, 13).Place("Wing", 158.5f, 66)
            .Sleepers("FirstRow", ZombieKinds.Runner, 150, 44, 6).Sleepers("BusinessClass", ZombieKinds.Crawler, 172, 70, 7)
            .Sleepers("Crew", ZombieKinds.Crawler, 136, 78, 8, 5);
        // All places of this mission are out of reach of the Riveters, which stand there until the next one. So is the
        // way from Hilltop.
        var noise = new MissionMaker(world, "quarry-noise", "Noise", "Find out who is drilling.", new(158, 150))
            .Task("listen", "Follow the noise").Task("crew", "Send the night shift home").Task("lease", "Read the notice")
            .When(MissionMaker.Level("Hilltop", 3)).Pays(10_000, 2).LeadsTo(things.Base("quarry"))
            .Area("Earshot", 158, 142, 24).Place("Noise", 158, 150).Area("NoiseArea", 158, 150, 5).Sleepers("NightShift", ZombieKinds.Crawler, 146, 138, 5, 4)
            .Thing("Notice", MissionProps.Notice(), 163, 141, 10, MissionProps.Notice(), sound: "paper").Turrets("Riveters", things.Base("quarry"))
            .Mission;
        // Leaves and Powers both act on the last registered name. Leaves adds none, so Powers
        // still finds the MainSwitch. The quarry stays dark until that is thrown, even with its
        // beacon raised. The Riveters are named here again for this script; both entries read the
        // same base, so they agree on whether it is silent.
        new MissionMaker(world, "toll-road", "Toll road", "Silence the turrets, and take the quarry.", new(158, 112))
            .Task("riveters", "Silence the Riveters").Task("switch", "Throw the main switch").Task("quarry", "Raise the beacon of the Quarry").After(noise)
            .Pays(15_000, 2).LeadsTo(things.Base("quarry"))
            .Turrets("Riveters", things.Base("quarry"))
            .Fixture("MainSwitch", MissionProps.MainSwitch(isOn: false), 155.6f, 130.4f, 188, "main switch").Leaves(MissionProps.MainSwitch(isOn: true))
            .Powers(things.Base("quarry"), MissionMaker.Level("Hilltop", 1));
        // The beds have 20, 20 and 40 hit points instead of the default 10. The toughest, Bed3,
        // grows 3.4 units from the Root and sprays whoever comes to pull it while it lives.
        new MissionMaker(world, "bloom", "Hay fever", "Cut back what grows in the valley.", new(190, 95))
            .Task("valley", "Go down into the valley").Task("weed", "Weed three beds from afar").Task("root", "Pull out the root")
            .When(MissionMaker.Level("Hilltop", 4)).Pays(20_000, 1).Takes(60)
            .Place("Bloom", 190, 95).Area("BloomArea", 190, 95, 5).Sleepers("BloomSleepers", ZombieKinds.Bloomer, 190, 113, 5, 3)
            .Plant("Bed1", 194.5f, 83.5f, 20).Plant("Bed2", 178, 76, 20).Plant("Bed3", 164, 88, 40).Sleepers("Gardeners", ZombieKinds.Bloomer, 168, 70, 6, 4)
            .Thing("Root", MissionProps.Root(), 165.5f, 91, isStuck: true, sound: "branch");
        new MissionMaker(world, "long-shot", "Long shot", "Two Welders, one theory.", new(84, 100))
            .Task("wake", "Fuse two Welders").When(MissionMaker.Level("Hilltop", 5)).Pays(30_000, 2).DoneAt(things.Base("hilltop"));
    }
}
