using Kelmora.Content.Kinds;

namespace Kelmora.Content.Missions;

/// <summary>East: a voice on the wire, and the last lamp.</summary>
internal static class ChapterThree
{
    public static void Build(World world, MissionThings things)
    {
        new MissionMaker(world, "camp", "Back in five minutes", "Fetch the Medic's bag from the camp.", new(232, 46))
            .Task("bag", "Find the bag").When(MissionMaker.Level("Ridge", 2)).Pays(60_000, 1)
            .Thing("Bag", MissionProps.Bag(), 230, 48);
        new MissionMaker(world, "plateau", "Three flares", "Light them before the dark.", new(262, 70))
            .Task("flares", "Light three flares").When(MissionMaker.Level("Ridge", 2)).Pays(90_000, 2)
            .Thing("Flare1", MissionProps.Flare(), 258, 60, sound: "flare").Thing("Flare2", MissionProps.Flare(), 274, 66, sound: "flare").Thing("Flare3", MissionProps.Flare(), 264, 82, sound: "flare");
        new MissionMaker(world, "fog-bank", "By ear", "Find the siren in the fog.", new(330, 222))
            .Task("siren", "Follow the siren").Task("quiet", "Make it quiet").When(MissionMaker.Level("Ridge", 3)).Pays(150_000, 2)
            .Area("SirenArea", 334, 224, 6).Sleepers("FogSleepers", ZombieKinds.Husk, 330, 220, 7);
        var ship = new MissionMaker(world, "ship", "Aground", "Lower the gangway of the wreck.", new(184, 243))
            .Task("gangway", "Lower the gangway").When(MissionMaker.Level("Ridge", 4)).Pays(250_000, 2)
            .Knows("Gangway", things.Found("Gangway")).Knows("GangwayLever", things.Lever("GangwayLever"))
            .Mission;
        new MissionMaker(world, "keeper", "A letter", "Bring the Keeper what is his.", new(256, 198))
            .Task("letter", "Fetch the letter").Task("door", "Bring it to the Lighthouse").After(ship).When(MissionMaker.Level("Ridge", 5)).Pays(400_000, 3)
            .Thing("Letter", MissionProps.Letters(), 188, 238, sound: "paper").Place("LighthouseDoor", 250, 190).Area("LighthouseArea", 252, 192, 8);
        new MissionMaker(world, "signals", "Signals", "Past every beacon before the flare dies.", new(150, 190))
            .Task("signals", "Pass all five beacons in four minutes").When(MissionMaker.Level("Lighthouse", 2)).Pays(500_000, 3)
            .Area("PassShore", 150, 206, 18).Area("PassHilltop", 84, 100, 18).Area("PassQuarry", 158, 112, 18).Area("PassRidge", 300, 100, 18).Area("PassLighthouse", 256, 198, 18);
        new MissionMaker(world, "spare-bulb", "Spare bulb", "Carry it home. Undamaged.", new(345, 175))
            .Task("bulb", "Find the bulb").Task("home", "Bring it to the Lighthouse").When(MissionMaker.Level("Lighthouse", 3)).Pays(700_000, 3)
            .Thing("Bulb", MissionProps.Bulb(), 345, 178).Place("LighthouseDoor", 250, 190).Area("LighthouseArea", 252, 192, 8);
        new MissionMaker(world, "last-lamp", "The last lamp", "Light it, and hold the night.", new(256, 198))
            .Task("lamp", "Fuse two Sunlamps").Task("night", "Hold the last night").When(MissionMaker.Level("Lighthouse", 4)).Pays(1_500_000, 5)
            .Knows("Outro", Outro.Build(world));
    }
}
