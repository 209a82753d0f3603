/*
 * Builds the opening missions, each as one chain of MissionMaker calls. Beacon, first-shift, yard
 * and knock-knock each wait through After for the mission before them, so they have to be built in
 * this order. The shortcut depends on a level of Shore instead. Objects that already stand in the
 * world come in through MissionThings and are handed on by name with Knows.
 */
using Kelmora.Content.Kinds;

namespace Kelmora.Content.Missions;

/// <summary>From the shore to the first held wave, and a look around.</summary>
internal static class ChapterOne
{
    public static void Build(World world, MissionThings things)
    {
        var landing = new MissionMaker(world, "landing", "Land", "Walk inland. Wake nobody.", new(146, 226))
            .Task("walk", "Click the flag on the dune").Task("dune", "Let the three sit down")
            .Knows("Intro", Intro.Build(world)).Place("Dune", 146, 229).Area("DuneArea", 146, 228, 7).Knows("DuneSleepers", things.Points("DuneSleepers"))
            .Guides().Mission;
        var beacon = new MissionMaker(world, "beacon", "One lamp", "Raise the beacon of the old base.", new(150, 206))
            .Task("raise", "Raise the beacon").After(landing).Pays(100)
            .Guides().Mission;
        var shift = new MissionMaker(world, "first-shift", "First shift", "Unpack, build, fuse, hold a wave.", new(150, 206))
            .Task("crate", "Open the crate").Task("mint", "Build a Mint").Task("fuse", "Drag Popgun onto Popgun")
            .Task("wave", "Power up, and hold the wave")
            .After(beacon).Pays(150).DoneAt(things.Base("shore"))
            .Guides().Mission;

        // ByHand is called outright, because this chain has no Sleepers or Turrets, which would
        // bring it along.
        var yard = new MissionMaker(world, "yard", "The yard", "A gate, some boxes, and somebody's log.", new(150, 186))
            .Task("gate", "Open the gate").Task("journal", "Read the log").After(shift).Pays(250, 1)
            .Knows("YardGate", things.Found("YardGate")).Area("YardGateArea", 150, 190, 4).Knows("Journal1", things.Found("gate log")).ByHand()
            .Guides().Mission;
        // The mission system has to exist before this method runs, or this line throws.
        world.MissionSystemV2!.FirstExploreMission = yard;
        // The soldier who knocks must not stand in a wall, nor in a cash machine.
        var (atArm, besideArm) = (new Vector3(0, 0, 1.95f), new Vector3(1, 0, 1.54f));
        // Each door leaves its open model as rest, with the same offset as the closed one. The
        // Family lies close together: for a count of 3 and a radius of 2, Sleepers puts the first
        // at 2 * sqrt(0.5 / 3) = 0.8 units from the centre and the last at 2 * sqrt(2.5 / 3) =
        // 1.8.
        new MissionMaker(world, "knock-knock", "Knock, knock", "The village street, door by door.", new(82, 194))
            .Task("village", "Walk to the village").Task("doors", "Knock at three doors").Task("street", "Clear the street").After(yard).Pays(400, 1)
            .Place("Street", 105, 194).Area("StreetArea", 105, 194, 8)
            .Thing("Door1", MissionProps.Door(isOpen: false, atArm), 101.6f, 196.4f, 290, MissionProps.Door(isOpen: true, atArm), sound: "door")
            .Thing("Door2", MissionProps.Door(isOpen: false, besideArm), 89.6f, 186.2f, 282, MissionProps.Door(isOpen: true, besideArm), sound: "door")
            .Sleepers("Family", ZombieKinds.Walker, 93, 190, 3, 2)
            .Thing("Door3", MissionProps.Door(isOpen: false, atArm), 78.2f, 198.7f, 10, MissionProps.Door(isOpen: true, atArm), sound: "door")
            .Knows("Doors", things.Points("Doors"))
            .Guides();
        new MissionMaker(world, "shortcut", "Shortcut", "A road, a rock fall, and a fuse.", new(196, 150))
            .Task("fuse", "Light the fuse").Task("boom", "Stand back").When(MissionMaker.Level("Shore", 3)).Pays(500, 1)
            .Knows("RockFall", things.Found("RockFall")).Place("Cover", 196, 163).Area("CoverArea", 196, 163, 3).ByHand();
    }
}
