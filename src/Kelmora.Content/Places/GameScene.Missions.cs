/*
 * Prepares the mission system and then builds the chapters and side trips. BuildMissions sets the
 * rewards, sounds and goal mark, publishes people, bases and marks as named variables, and passes
 * one MissionThings to each chapter. The soldiers, people and bases have to exist by then, and so
 * do the ground marks of BuildHands: without them the mark for sleepers simply has no reticle.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Missions;
using Kelmora.Content.Sounds;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Content.Places;

// The story: the missions in the order in which they are listed, and the things that all of them know by name.
internal static partial class GameScene
{
    private static void BuildMissions(Game game, SpinOnAxis bigWheel)
    {
        var world = game.Play.World!;

        var missions = world.MissionSystemV2!;
        missions.RewardPool =
            [new MissionReward { Name = "A gem", Resource = new(Assets.Find<Currency>(Money.Gems), 1), IconStr = "<color=#3BA7D9><icon=Gem></color> " }];
        // Both defaults share this one reward. The 100 stands in the amount and again in the text,
        // so the two have to be changed together.
        missions.DefaultExploreReward =
            missions.DefaultBaseReward = new MissionReward
            {
                Name = "Coins", Resource = new(Assets.Find<Currency>(Money.Coins), 100),
                IconStr = "100 <icon=Coin> "
            };
        missions.Sound_MissionBegin = SoundTable.Find("mission");
        missions.Sound_MissionClaim = SoundTable.Find("claim");
        missions.GoalMark = new IndicatorConfiguration { Name = "Goal", Icon = Icons.Mission, EnableIndicator = true, EnablePathDisplay = true };

        var things = new MissionThings(world) { BigWheel = bigWheel };
        missions.Variables = missions.SceneObject.Add<VariableCollection>();
        // Missions refer to things by these identifiers, so renaming one breaks what asks for it.
        // A beacon is the first activator of its base, and a base without activators would make
        // the index fail here.
        missions.Variables.Variables =
        [
            Name("Hero", things.Soldier("Hero")),
            Name("Scout", things.Soldier("Scout")),
            Name("Engineer", things.Person("engineer")),
            Name("Medic", things.Person("medic")),
            Name("Keeper", things.Person("keeper")),
            Name("Shore", things.Base("shore")),
            Name("ShoreBeacon", things.Base("shore").Activators[0]),
            Name("Hilltop", things.Base("hilltop")),
            Name("HilltopBeacon", things.Base("hilltop").Activators[0]),
            Name("Quarry", things.Base("quarry")),
            Name("QuarryBeacon", things.Base("quarry").Activators[0]),
            Name("Ridge", things.Base("ridge")),
            Name("Lighthouse", things.Base("lighthouse")),
            Name("CfgGoal", missions.GoalMark),
            // No way leads the player to things that are shot at from afar, or that shoot back.
            Name("CfgTargets", new IndicatorConfiguration { Name = "Targets", Icon = Icons.Mission, EnableIndicator = true }),
            Name("CfgSleepers",
                new IndicatorConfiguration { Name = "Sleepers", IconTemplate = "", EnableIndicator = true,
                    ReticleType = world.InstancedReticle?.AttackMarkerTemplate }),
        ];
        ChapterOne.Build(world, things);
        ChapterTwo.Build(world, things);
        ChapterThree.Build(world, things);
        SideTrips.Build(world, things);
        // Supply comes last because it needs FirstExploreMission, which has to be set by now. The
        // list is made anew from the old bindings and this one, so the name isn't there yet while
        // the chapters are built.
        missions.Variables.Variables = [.. missions.Variables.Variables, Name("Supply", Supplies.Build(world, missions.FirstExploreMission!))];

        // A missing thing still gets its binding, with an empty reference.
        static VariableCollection.VariableBinding Name(string name, EngineObject? thing) => new() { Identifier = name, Reference = thing };
    }
}
