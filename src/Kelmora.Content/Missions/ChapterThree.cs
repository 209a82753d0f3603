/*
 * Builds the missions of the east, from the camp to the end of the story. Most wait for a level of
 * Ridge or Lighthouse; keeper and last-lamp also wait for an earlier mission, which is why ship
 * and marks are kept in variables. The order of calls within a chain matters: Carried and Calls
 * act on the name that was registered last, and Opens looks up names that must already be there.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Sounds;

namespace Kelmora.Content.Missions;

/// <summary>East: a voice on the wire, and the last lamp.</summary>
internal static class ChapterThree
{
    /// <summary>The mission with which the story ends.</summary>
    public const string LastMission = "last-lamp";

    /// <summary>
    /// Sleepers takes its start behaviour from the world's ZombieSystem, so that has to exist
    /// before this runs.
    /// </summary>
    public static void Build(World world, MissionThings things)
    {
        // Carried has to follow the Bag directly, because it casts the last registered thing to a
        // MissionThing. The Bag is about 8.5 units from the centre of the Patients, who lie at
        // most 4 * sqrt(4.5 / 5) = 3.8 from it, so none of them lies on the Bag.
        new MissionMaker(world, "camp", "Back in five minutes", "Fetch the Medic's bag from the camp.", new(232, 46))
            .Task("camp", "Look for the bag").Task("trail", "Follow the plasters").Task("bag", "Ask the Brutes for it").Task("home", "Bring it to the Medic")
            .When(MissionMaker.Level("Ridge", 2)).Pays(60_000, 1).Takes(150)
            .Thing("Tent", MissionProps.Plaster(), 230, 48).Thing("Plaster1", MissionProps.Plaster(), 222, 60, 40)
            .Thing("Plaster2", MissionProps.Plaster(), 213, 66, 100)
            .Sleepers("Patients", ZombieKinds.Brute, 208, 51, 5, 4).Thing("Bag", MissionProps.Bag(), 202, 45).Carried(Wardrobe.BagOfCamp).Place("Ramp", 84, 114)
            .Area("HilltopArea", 84, 106, 13);
        // Each flare is replaced by its burning model when it is used. If that model has more than
        // one sub-mesh, Thing also adds a lamp whose reach is four times the height of the mesh: a
        // top at 1.5 gives a reach of 6.
        new MissionMaker(world, "plateau", "Three flares", "Light them before the dark.", new(262, 70))
            .Task("first", "Light the first flare").Task("flares", "Light all three, quickly").When(MissionMaker.Level("Ridge", 2)).Pays(90_000, 2)
            .Thing("Flare1", MissionProps.Flare(), 258, 58, rest: MissionProps.BurningFlare(), sound: "flare")
            .Thing("Flare2", MissionProps.Flare(), 292, 66, rest: MissionProps.BurningFlare(), sound: "flare")
            .Sleepers("Campers", ZombieKinds.Runner, 284, 56, 7, 4)
            .Thing("Flare3", MissionProps.Flare(), 268, 92, rest: MissionProps.BurningFlare(), sound: "flare")
            .Sleepers("Foresters", ZombieKinds.Brute, 276, 84, 3, 4);
        // Calls has to stay right behind the Door. After the Visitors it would hang the knocking
        // on the sleepers, and opening the Door would no longer end it. The pauses lie between 1.5
        // and 3, and the distance is the default of 110.
        new MissionMaker(world, "fog-bank", "By ear", "Find the siren in the fog.", new(330, 222))
            .Task("siren", "Follow the siren").Task("quiet", "Make it quiet").Task("knock", "Find out who knocks").Task("open", "Open it")
            .Task("visitors", "Let the visitors sit down").When(MissionMaker.Level("Ridge", 3)).Pays(150_000, 2).Takes(150)
            .Place("Fog", 322, 212).Area("FogArea", 322, 212, 22).Sleepers("FogSleepers", ZombieKinds.Husk, 330, 220, 4)
            .Thing("Valve", MissionProps.Valve(), 334, 225, isStuck: true, sound: "lever")
            .Thing("Door", MissionProps.Door(isOpen: false), 318, 205, 30, MissionProps.Door(isOpen: true), sound: "creak").Calls("wood hit", 1.5f, 3)
            .Sleepers("Visitors", ZombieKinds.Husk, 311, 203, 2, 3);
        // Notice, bell, pump and winch pass the same model as shape and as rest, because a used
        // thing loses its body and would otherwise vanish from the deck. Opens replaces the
        // lever's condition with the use of the Winch, so both names have to be registered before
        // it. It ties the lever to the Winch alone, not to the bell or the pump.
        var ship = new MissionMaker(world, "ship", "Aground", "Lower the gangway of the wreck.", new(184, 243))
            .Task("notice", "Read the notice").Task("order", "Bell, pump, winch").Task("gangway", "Lower the gangway").Task("crew", "Meet the crew")
            .When(MissionMaker.Level("Ridge", 4)).Pays(250_000, 2).Takes(60)
            .Thing("Notice", MissionProps.Notice(), 178, 236, 20, MissionProps.Notice(), sound: "paper")
            .Thing("Bell", MissionProps.Bell(), 196, 237, 10, MissionProps.Bell(), sound: "shop bell")
            .Thing("Pump", MissionProps.Pump(), 172, 239, 30, MissionProps.Pump(), isStuck: true, sound: "lever")
            .Thing("Winch", MissionProps.Winch(), 189, 235, 0, MissionProps.Winch(), isStuck: true, sound: "gate")
            .Knows("Gangway", things.Found("Gangway")).Knows("GangwayLever", things.Lever("GangwayLever")).Opens("GangwayLever", "Winch")
            .Knows("Splash", SoundTable.Find("splash"))
            .Sleepers("Crew", ZombieKinds.Husk, 184, 238, 4, 5)
            .Mission;
        // After and When are both given: finishing the ship does not replace the level of Ridge.
        // Carried stands directly behind the Letter, which leaves a post box where it lay.
        new MissionMaker(world, "keeper", "A letter", "Bring the Keeper what is his.", new(188, 240))
            .Task("letter", "Fetch the letter").Task("lights", "Light three lanterns").Task("door", "Knock at the Lighthouse").After(ship)
            .When(MissionMaker.Level("Ridge", 5)).Pays(400_000, 3)
            .Thing("Letter", MissionProps.Letters(), 188, 238, rest: MissionProps.PostBox(), sound: "paper").Carried(Wardrobe.Letter)
            .Thing("Lantern1", MissionProps.Lantern(isLit: false), 229, 177, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Thing("Lantern2", MissionProps.Lantern(isLit: false), 237, 184, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Sleepers("Stairs", ZombieKinds.Husk, 246, 180, 3, 4)
            .Thing("Lantern3", MissionProps.Lantern(isLit: false), 245, 190, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Place("LighthouseDoor", 250, 190).Area("LighthouseArea", 252, 192, 8).Knows("Raps", SoundTable.Find("raps"));
        // There is nothing to use here, so Done adds an entity without a model that can be
        // activated and is saved under the mission's id and AllSeen.
        new MissionMaker(world, "signals", "Signals", "Past every beacon before the flare dies.", new(150, 190))
            .Task("signals", "Five beacons in four minutes").When(MissionMaker.Level("Lighthouse", 2)).Pays(500_000, 3).Takes(60).Done("AllSeen")
            .Area("PassShore", 150, 206, 18).Area("PassHilltop", 84, 100, 18).Area("PassQuarry", 158, 112, 18).Area("PassRidge", 300, 100, 18)
            .Area("PassLighthouse", 256, 198, 18);
        // Fragile registers a name of its own, so Carried has to come before it, or its cast would
        // meet the Fragile instead of the Bulb. The Crack adds up lost health and ignores healing:
        // with 100 hit points at most, a total loss of 50 is borne and 51 breaks it. A reset by
        // the script sets the sum back to zero.
        new MissionMaker(world, "spare-bulb", "Spare bulb", "Carry it home. Undamaged.", new(345, 175))
            .Task("hens", "Look under the hens").Task("bulb", "Take the bulb").Task("home", "Bring it home, undamaged")
            .When(MissionMaker.Level("Lighthouse", 3)).Pays(700_000, 3)
            .Thing("Nest1", MissionProps.Nest(hasHen: true), 337, 178, 30, MissionProps.Nest(hasHen: false), sound: "hens")
            .Thing("Nest2", MissionProps.Nest(hasHen: true), 357.5f, 169.5f, 200, MissionProps.Nest(hasHen: false), sound: "hens")
            .Thing("Bulb", MissionProps.Bulb(), 345, 176.5f).Carried(Wardrobe.GreatBulb).Fragile("Crack").Sleepers("Toll", ZombieKinds.Husk, 282, 163, 4, 4)
            .Place("LighthouseDoor", 250, 190).Area("LighthouseArea", 252, 192, 8);
        // The marks are numbered from west to east, X 52 to 302, in the order of the tasks. Their
        // names are part of their save ids, so renaming one would lose its saved state.
        var marks = new MissionMaker(world, "sea-marks", "Sea marks", "A ferry needs to know where the land is.", new(54, 232))
            .Task("west", "Light the mark in the far west").Task("beach", "Light three along the beach").Task("east", "Light the last one, in the east")
            .Task("tide", "Hold the beach")
            .When(MissionMaker.Level("Lighthouse", 4)).Pays(500_000, 2).Takes(100)
            .Thing("Mark1", MissionProps.Lantern(isLit: false), 52, 232, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Thing("Mark2", MissionProps.Lantern(isLit: false), 118, 235, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Sleepers("Bathers", ZombieKinds.Husk, 132, 228, 5, 4)
            .Thing("Mark3", MissionProps.Lantern(isLit: false), 165, 236, 0, MissionProps.Lantern(isLit: true), isStuck: true, sound: "snap")
            .Thing("Mark4", MissionProps.Lantern(isLit: false), 228, 231, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Sleepers("Fishers", ZombieKinds.Brute, 242, 222, 7, 5)
            .Thing("Mark5", MissionProps.Lantern(isLit: false), 302, 213, 0, MissionProps.Lantern(isLit: true), sound: "snap")
            .Sleepers("Tide", ZombieKinds.Husk, 316, 220, 7, 5)
            .Mission;
        // The lighthouse needs a list of stages with at least one entry, or the two lookups throw.
        // LampRoom is the last stage and Whole the first; with a single stage both would be the
        // same. The Outro is built here around the object that answers to Ferry, so that has to be
        // in the world already.
        new MissionMaker(world, LastMission, "The last lamp", "Light it, and hold the night.", new(256, 198))
            .Task("lamp", "Fuse two Sunlamps").Task("night", "Hold wave 4").After(marks).When(MissionMaker.Level("Lighthouse", 4)).Pays(1_500_000, 5)
            .Done("Seen")
            .Knows("Outro", Outro.Build(world, things.Answering("Ferry").SceneObject)).Knows("LampRoom", things.Base("lighthouse").Stages!.Stages[^1])
            .Knows("Whole", things.Base("lighthouse").Stages!.Stages[0]).DoneAt(things.Base("lighthouse"));
    }
}
