using Kelmora.Content.Kinds;
using Kelmora.Content.Models;

namespace Kelmora.Content.Missions;

/// <summary>Short missions beside the story, for players who wait for their income.</summary>
internal static class SideTrips
{
    public static void Build(World world, MissionThings things)
    {
        new MissionMaker(world, "tins", "Sign the tin", "Somebody put up new tins.", new(104, 230))
            .Task("tins", "Hit the five tins on posts").Task("sign", "Sign the last one").When(MissionMaker.Level("Hilltop", 3)).Pays(8_000, 2).Aside()
            .Place("Range", 108, 226).Area("RangeArea", 84, 230, 34)
            .Target("Tin1", MissionProps.TinOnPost(Paint.Red), MissionProps.TinOffPost(Paint.Red), 98, 227, 100)
            .Target("Tin2", MissionProps.TinOnPost(Paint.Teal), MissionProps.TinOffPost(Paint.Teal), 90, 231, 80)
            .Target("Tin3", MissionProps.TinOnPost(Palette.Squad), MissionProps.TinOffPost(Palette.Squad), 81, 231, 120)
            .Target("Tin4", MissionProps.TinOnPost(Paint.Cream), MissionProps.TinOffPost(Paint.Cream), 72, 234, 90)
            .Target("Tin5", MissionProps.TinOnPost(Paint.Navy), MissionProps.TinOffPost(Paint.Navy), 63, 235, 90)
            .Sleepers("Audience", ZombieKinds.Walker, 70, 218, 14, 5)
            .Thing("Tin", MissionProps.TinOnPost(Paint.Red), 54, 234, 90, MissionProps.TinOnPost(Paint.Gold));
        new MissionMaker(world, "apples", "Help yourself", "Five baskets hang in the orchard. High.", new(118, 132))
            .Task("baskets", "Shoot five baskets down").Task("thieves", "Defend the pie").When(MissionMaker.Level("Hilltop", 4)).Pays(15_000, 1).Aside()
            .Place("Orchard", 116, 131).Area("OrchardArea", 116, 131, 10)
            .Target("Basket1", MissionProps.HangingApples(), MissionProps.FallenApples(), 112, 138, 20, "branch")
            .Target("Basket2", MissionProps.HangingApples(), MissionProps.FallenApples(), 124, 126, 70, "branch")
            .Target("Basket3", MissionProps.HangingApples(), MissionProps.FallenApples(), 127, 140, 130, "branch")
            .Target("Basket4", MissionProps.HangingApples(), MissionProps.FallenApples(), 104, 134, 200, "branch")
            .Target("Basket5", MissionProps.HangingApples(), MissionProps.FallenApples(), 118, 118, 250, "branch")
            .Sleepers("Scrumpers", ZombieKinds.Runner, 132, 148, 12, 5).Sleepers("Neighbours", ZombieKinds.Brute, 100, 124, 5, 4);
        new MissionMaker(world, "canary", "Something sings", "In the mine. It should not.", new(188, 110)).ByHand()
            .Task("find", "Find out who sings").Task("props", "Set three props, quickly").Task("cage", "Carry the cage out")
            .When(MissionMaker.Level("Quarry", 4)).Pays(40_000, 3).Aside()
            .Place("Mine", 188, 117).Impact("Roof", 196, 105, Impacts.RockFall)
            .Thing("Cage", MissionProps.Canary(), 196, 104, sound: "creak").Calls("canary", 4, 7)
            .Thing("Prop1", MissionProps.Beam(stands: false), 192, 108, 20, MissionProps.Beam(stands: true), isStuck: true, sound: "hammer")
            .Thing("Prop2", MissionProps.Beam(stands: false), 201, 106, 80, MissionProps.Beam(stands: true), isStuck: true, sound: "hammer")
            .Thing("Prop3", MissionProps.Beam(stands: false), 194, 99, 0, MissionProps.Beam(stands: true), isStuck: true, sound: "hammer");
        new MissionMaker(world, "hens", "Roll call", "Five hens are out. None of them is sorry.", new(345, 175))
            .Task("hens", "Catch five hens").When(MissionMaker.Level("Ridge", 2)).Pays(50_000, 1).Aside().Takes(100)
            .Place("Yard", 340, 183).Area("YardArea", 342, 180, 24).Thing("Hen1", MissionProps.Hen(), 334, 180, 40, sound: "hens", escapes: [new(329, 184)])
            .Calls("lost hen", 4, 8)
            .Thing("Hen2", MissionProps.Hen(), 355, 160, 160, sound: "hens", escapes: [new(361, 157), new(365, 162)]).Calls("lost hen", 4, 8)
            .Thing("Hen3", MissionProps.Hen(), 366, 182, 250, sound: "hens", escapes: [new(361, 187), new(366, 192)]).Calls("lost hen", 4, 8)
            .Thing("Hen4", MissionProps.Hen(), 346, 196, 300, sound: "hens", escapes: [new(340, 199), new(336, 194), new(342, 191)]).Calls("lost hen", 4, 8)
            .Thing("Hen5", MissionProps.Hen(), 322, 168, 90, sound: "hens", escapes: [new(318, 174), new(312, 171), new(316, 165)]).Calls("lost hen", 4, 8)
            .Counts("Hens", "Back in the yard, and not sorry.", "Hen1", "Hen2", "Hen3", "Hen4", "Hen5")
            .Sleepers("Fox", ZombieKinds.Crawler, 336, 200, 9, 5);
        new MissionMaker(world, "wheel", "One more round", "The fair could not leave. It can still turn.", new(348, 66))
            .Task("boxes", "Switch on three boxes").Task("guests", "Look after the guests").When(MissionMaker.Level("Ridge", 4)).Pays(120_000, 1).Aside()
            .Takes(100).Sends(things.Base("ridge"))
            .Thing("Box1", MissionProps.FuseBox(isOn: false), 335, 68, 90, MissionProps.FuseBox(isOn: true), isStuck: true, sound: "lever")
            .Thing("Box2", MissionProps.FuseBox(isOn: false), 354, 58, 200, MissionProps.FuseBox(isOn: true), isStuck: true, sound: "lever")
            .Thing("Box3", MissionProps.FuseBox(isOn: false), 352, 76, 320, MissionProps.FuseBox(isOn: true), isStuck: true, sound: "lever")
            .Drives(things.BigWheel, 15, "Box1", "Box2", "Box3")
            .Place("Wheel", 344, 68).Sleepers("Children", ZombieKinds.Runner, 330, 54, 14, 5).Sleepers("Parents", ZombieKinds.Brute, 362, 72, 7, 5)
            .Sleepers("Grandparents", ZombieKinds.Husk, 340, 84, 3, 4);
        new MissionMaker(world, "bottles", "Sea mail", "A bottle with a letter in it. And a stamp.", new(150, 237))
            .Task("first", "Read the bottle").Task("huts", "East, behind the last beach hut").Task("mark", "West, at the sea mark")
            .Task("goals", "Between the two goals").Task("dig", "Dig at the village well").Task("pirates", "Keep it from the pirates")
            .When(MissionMaker.Level("Lighthouse", 2)).Pays(200_000, 4).Aside().Takes(120)
            .Thing("Bottle1", MissionProps.Bottle(), 154, 236, 40, sound: "paper").Thing("Bottle2", MissionProps.Bottle(), 247, 231.5f, 120, sound: "paper")
            .Thing("Bottle3", MissionProps.Bottle(), 49, 232, 250, sound: "paper").Thing("Bottle4", MissionProps.Bottle(), 40, 187, 10, sound: "paper")
            .Thing("Cross", MissionProps.Cross(), 107, 205, 0, MissionProps.Hole(), isStuck: true, sound: "ground hit")
            .Sleepers("Pirates", ZombieKinds.Husk, 112, 212, 4, 4);
        new MissionMaker(world, "second-hand", "Second-hand light", "A Searchlight, sold in three parts.", new(152, 62))
            .Task("mirror", "Fetch the mirror from the village").Task("glass", "Pull the glass out of the plane").Task("crank", "Catch whoever has the crank")
            .Task("home", "Bring it all to the Ridge")
            .When(MissionMaker.Level("Lighthouse", 2)).Pays(60_000, 1).Aside().Takes(200).Sends(things.Base("ridge"), belowBest: 2)
            .Thing("Mirror", MissionProps.LampPart(isGlass: false), 80, 188, 160, sound: "metal hit").Carried(Wardrobe.Mirror)
            .Sleepers("Barbers", ZombieKinds.Husk, 70, 182, 5, 4)
            .Thing("Glass", MissionProps.LampPart(isGlass: true), 146, 73, 30, isStuck: true, sound: "lever")
            .Sleepers("Pilots", ZombieKinds.Brute, 166, 76, 7, 5)
            .Thing("Crank", MissionProps.Hen(), 288, 66, 90, sound: "hens", escapes: [new(294, 72), new(300, 68), new(304, 76)]).Calls("lost hen", 4, 8)
            .Area("RidgeArea", 300, 100, 18);
        new MissionMaker(world, "last-bus", "The last bus", "It leaves at 18:40. It has left.", new(32, 168))
            .Task("west", "Light the stop on the west road").Task("stops", "Light three more stops").Task("farm", "Light the last one, at the farm")
            .Task("queue", "Ask them to queue")
            .When(MissionMaker.Level("Lighthouse", 2)).Pays(80_000, 1).Aside().Takes(100)
            .Thing("Stop1", MissionProps.BusStop(isLit: false), 30, 168, 0, MissionProps.BusStop(isLit: true), sound: "lamp")
            .Thing("Stop2", MissionProps.BusStop(isLit: false), 126, 179, 180, MissionProps.BusStop(isLit: true), sound: "lamp")
            .Sleepers("Workers", ZombieKinds.Brute, 112, 172, 6, 5)
            .Thing("Stop3", MissionProps.BusStop(isLit: false), 196, 184, 0, MissionProps.BusStop(isLit: true), isStuck: true, sound: "lamp")
            .Thing("Stop4", MissionProps.BusStop(isLit: false), 268, 166, 0, MissionProps.BusStop(isLit: true), sound: "lamp")
            .Sleepers("Pupils", ZombieKinds.Runner, 282, 168, 12, 5)
            .Thing("Stop5", MissionProps.BusStop(isLit: false), 326, 160, 20, MissionProps.BusStop(isLit: true), sound: "lamp")
            .Sleepers("Everybody", ZombieKinds.Husk, 336, 150, 6, 5);
        new MissionMaker(world, "night-music", "Night music", "Somebody plays in the high woods. Badly.", new(262, 70))
            .Task("players", "Stop four gramophones, by ear").Task("critics", "Face the critics").When(MissionMaker.Level("Lighthouse", 3)).Pays(100_000, 2)
            .Aside().Takes(60)
            .Thing("Player1", MissionProps.Gramophone(), 240, 62, 20, MissionProps.Gramophone(), sound: "snap").Calls("shop bell", 4, 6)
            .Thing("Player2", MissionProps.Gramophone(), 265, 64, 110, MissionProps.Gramophone(), isStuck: true, sound: "snap").Calls("sinks", 3, 5)
            .Sleepers("Dancers", ZombieKinds.Runner, 264, 48, 14, 5)
            .Thing("Player3", MissionProps.Gramophone(), 281.5f, 92.5f, 200, MissionProps.Gramophone(), sound: "snap").Calls("wood hit", 1.5f, 3)
            .Thing("Player4", MissionProps.Gramophone(), 318, 60, 280, MissionProps.Gramophone(), isStuck: true, sound: "snap").Calls("kettle record", 4, 7)
            .Counts("Gramophones", "The woods are quiet again. Almost.", "Player1", "Player2", "Player3", "Player4")
            .Sleepers("Critics", ZombieKinds.Brute, 306, 50, 8, 5).Sleepers("Composer", ZombieKinds.Husk, 330, 70, 5, 4);
        new MissionMaker(world, "room-service", "Room service", "Ten beds in a meadow, and nobody made them.", new(30, 118))
            .Task("beds", "Make five beds").Task("guests", "Put the guests to bed").When(MissionMaker.Level("Lighthouse", 4)).Pays(150_000, 1).Aside()
            .Thing("Bed1", MissionProps.Bedding(Paint.Teal, isFolded: false), 25, 113.5f, 20, MissionProps.Bedding(Paint.Teal, isFolded: true),
                sound: "soft hit")
            .Thing("Bed2", MissionProps.Bedding(Paint.Cream, isFolded: false), 34, 113.5f, 140, MissionProps.Bedding(Paint.Cream, isFolded: true),
                sound: "soft hit").Sleepers("Early", ZombieKinds.Runner, 52, 112, 16, 5)
            .Thing("Bed3", MissionProps.Bedding(Paint.Red, isFolded: false), 40, 119.5f, 260, MissionProps.Bedding(Paint.Red, isFolded: true),
                sound: "soft hit")
            .Thing("Bed4", MissionProps.Bedding(Paint.Navy, isFolded: false), 33, 126, 80, MissionProps.Bedding(Paint.Navy, isFolded: true), sound: "soft hit")
            .Sleepers("Couples", ZombieKinds.Brute, 48, 130, 8, 5)
            .Thing("Bed5", MissionProps.Bedding(Paint.Teal, isFolded: false), 24, 126, 310, MissionProps.Bedding(Paint.Teal, isFolded: true), sound: "soft hit")
            .Sleepers("Party", ZombieKinds.Husk, 30, 140, 6, 5);
        new MissionMaker(world, "candles", "Five candles", "The stones on the moor have a birthday.", new(42, 31))
            .Task("candles", "Light them in our order").Task("guests", "Let the guests dance").When(MissionMaker.Level("Lighthouse", 4)).Pays(300_000, 2)
            .Aside().Sends(things.Base("ridge"), belowBest: 2)
            .Place("Stones", 42, 36).Area("StonesArea", 42, 36, 12)
            .Thing("First", MissionProps.Candle(isLit: false), 42, 39, rest: MissionProps.Candle(isLit: true), sound: "snap")
            .Thing("Second", MissionProps.Candle(isLit: false), 34, 33, rest: MissionProps.Candle(isLit: true), sound: "snap")
            .Thing("Third", MissionProps.Candle(isLit: false), 42, 33, rest: MissionProps.Candle(isLit: true), sound: "snap")
            .Thing("Fourth", MissionProps.Candle(isLit: false), 50, 33, rest: MissionProps.Candle(isLit: true), sound: "snap")
            .Thing("Fifth", MissionProps.Candle(isLit: false), 48, 39, rest: MissionProps.Candle(isLit: true), sound: "snap")
            .Sleepers("Guests", ZombieKinds.Husk, 42, 48, 6, 6);
        new MissionMaker(world, "postcards", "Wish you were here", "The Tourist Board left five cameras. Nobody came back for them.", new(192, 212))
            .Task("chapel", "Look at the chapel").Task("wheel", "Look at the big wheel").Task("light", "Look at the Lighthouse")
            .Task("oak", "Look at the old oak").Task("sea", "Look at the sea")
            .When(MissionMaker.Level("Lighthouse", 3)).Pays(200_000, 2).Aside().Takes(200)
            .View("Chapel", "Picture 1", "The chapel. Service at ten. It does not say which ten.", 206, 203, -56)
            .View("Wheel", "Picture 2", "The big wheel. We waited for the others. They are still up there.", 348, 98, 180)
            .View("Light", "Picture 3", "The Lighthouse. Nobody needs it by day. Nice, though.", 288, 196, 280)
            .View("Oak", "Picture 4", "An oak. It has seen worse. It said so.", 92, 132, -48)
            .View("Sea", "Picture 5", "The sea. Left exactly as we found it. Please do the same.", 66, 236, 25);
    }
}
