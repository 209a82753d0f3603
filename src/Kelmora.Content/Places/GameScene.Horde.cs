/*
 * Builds the horde below the registry world.ZombieSystem: its parts, the roads and places where
 * sleepers rise, and the renderers that show them. BuildHorde stores most parts in the registry,
 * where other code finds them, and makes one HordeHabits whose behaviours the roads, spawners and
 * mission sleepers share. Spawners of the land and of the dark bases both end in Settle, which
 * fills them in and adds them to their objects. The world needs its ZombieSystem, ChallengeSystem
 * and bases beforehand, because bases are looked up here by their FileId.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

// The sleepers: where they rise, walk and are drawn.
internal static partial class GameScene
{
    private static void BuildHorde(Play play)
    {
        var world = play.World!;
        var registry = world.ZombieSystem!;
        registry.Templates = ZombieKinds.Templates;
        world.ChallengeSystem!.Challenges = Challenges.Make();
        registry.ZombieExplosion = Bursts.Spores;
        registry.ZombieMapSystem = AddPart<ZMapSystem>(registry, "Map");
        registry.ZombieTargetSystem = AddPart<ZTargetSystem>(registry, "Targets");
        registry.ZombieSpawnSystem = AddPart<ZSpawnSystem>(registry, "Spawners");
        registry.ZombieSpawnSystem.DefaultSpawnZombies = Assets.Find<ZombieTemplateCollection>(ZombieKinds.Anybody);
        registry.ZombieVisualsSystem = AddPart<ZVisualsSystem>(registry, "Visuals");
        AddPart<ZSoundSystem>(registry, "Voices");
        // The habits are shared by reference. BuildRoads comes first because it fills in the path
        // of habits.DirectorPath, which is still missing until then.
        var habits = new HordeHabits(registry);
        BuildRoads(world, habits);
        BuildMobs(registry);
        BuildSpawners(world, habits);
        BuildDarkBases(world, habits);
        BuildSleepers(world, habits);
        BuildBattles(world, habits);

        // The renderers copy their references from the registry, so they have to come after
        // ZombieVisualsSystem is set above. Moved before it, they would be handed null.
        var figures = AddPart<ZombieBatchRenderer>(registry, "Figures");
        figures.ZombieSystem = registry;
        figures.ZombieVisualsSystem = registry.ZombieVisualsSystem;

        // One renderer is stored both in the world and in the registry, so both lead to the same
        // marks.
        var marks = world.ZombieIndicators = registry.IndicatorSystem = AddPart<ZombieIndicatorRenderer>(registry, "Marks");
        marks.ZombieSystem = registry;
        marks.ZombieVisualsSystem = registry.ZombieVisualsSystem;
        var mark = new SceneObject("Heard");
        mark.Part("Drop", new ModelMaker(80).With(Palette.Danger, glows: true).Column(default, 4, 0.02f, 0.26f, 0.5f));
        var beating = new Material("HordeMark");
        // The same material goes into both slots and takes the place of those that Part gave the
        // drop.
        mark.GetBelow<MeshRenderer>()!.Materials = [beating, beating];
        marks.Reticles = [new() { Offset = new(0, 3, 0), Reticle = mark }];
    }

    private static void BuildRoads(World world, HordeHabits habits)
    {
        var director = AddPart<ZDirectorSystem>(world.ZombieSystem!, "Night");
        world.ZombieSystem!.ZombieDirectorSystem = director;
        // The director below uses this same behaviour object, so the path set here is the one that
        // it follows.
        habits.DirectorPath.Path = HordeRoads.Build(world);
        director.PathBehaviour = habits.DirectorPath;
        director.EmergeBehaviour = habits.Emerge;
        director.DaybreakBehaviour = habits.Burrow;
        director.ZombieTemplates = Assets.Find<ZombieTemplateCollection>(ZombieKinds.Anybody);
        director.SpawnRate = 5;

        var bases = new List<BaseSegment>();
        // Bases that are switched off are included, because otherwise they would get no director
        // of their own in the loop.
        world.GetBelow(bases, includeOff: true);
        foreach (var segment in bases)
            segment.BaseDirector = (ZC_BaseDirector)segment.SceneObject.Add(new ZC_BaseDirector { Segment = segment, MaxInterval = 20 });
        // If no base has the id "shore", Find gives null and First stays empty without an error,
        // so this text has to follow any change of the id.
        AddPart<FirstCalm>(world.ZombieSystem!, "First calm").First = bases.Find(static segment => segment.FileId == "shore");
        AddPart<UnarmedCalm>(world.ZombieSystem!, "Unarmed calm");
    }

    /// <summary>
    /// Sets up the mobs and the edges of the land where they start. The western points are
    /// registered in the list of spawn points, while the eastern ones are tied to two bases.
    /// </summary>
    private static void BuildMobs(ZSystem registry)
    {
        var mobs = AddPart<ZMobSystem>(registry, "Mobs");
        registry.ZombieMobSystem = mobs;
        // The path is so wide that a mob keeps to it round every bend.
        mobs.PathWidth = 14;
        mobs.Configurations =
        [
            ZMobSystem.MobConfiguration.Default,
            new() { Count = 15, IntervalBase = 240, IntervalRandom = 120, IntervalPerBaseDivisor = 0.1f },
        ];
        mobs.SpawnPoints = mobs.SceneObject.Add<TransformCollectionList>();
        mobs.SpawnPoints.RegisterCollection(AddEdges(new TransformCollection(), new(8, 0, 160), new(120, 0, 10)), true);
        // Sleepers come from the east only once a base there is lit.
        var bases = new List<BaseSegment>();
        // The world isn't passed in, so it is found by going up from the registry, which therefore
        // has to hang below the world already.
        registry.GetAbove<World>()!.GetBelow(bases, includeOff: true);
        // An id that matches no base is left out silently, and with neither found the list of
        // segments is empty.
        AddEdges(new BaseSegmentTransformCollection { Segments = [.. bases.FindAll(segment => segment.FileId is "ridge" or "lighthouse")] }, new(376, 0, 157),
            new(350, 0, 10));

        // Fills the given collection with one unturned point for each edge, adds it to the mobs'
        // object and returns it. The caller makes the collection, so that plain and base-bound
        // ones can share this code.
        TransformCollection AddEdges(TransformCollection points, params ReadOnlySpan<Vector3> edges)
        {
            points.Transforms = new TransformCollection.TransformData[edges.Length];
            for (var i = 0; i < edges.Length; i++)
                points.Transforms[i] = new(edges[i], Quaternion.Identity);
            return (TransformCollection)mobs.SceneObject.Add(points);
        }
    }

    private static void BuildSpawners(World world, HordeHabits habits)
    {
        // Each row gives the name, the centre as X and Z, the range, the capacity and the company
        // of sleepers. The village, for example, is centred on (80, 193) with range 14 and
        // capacity 10. The company has to be the name of a ZombieTemplateCollection, because
        // Settle looks it up by that name.
        foreach (var (name, x, z, range, capacity, company) in ((string, float, float, float, int, string)[])
        [
            ("Village", 80, 193, 14, 10, "Villagers"),
            ("Road jam west", 52, 166, 10, 8, ZombieKinds.Walker),
            ("Road jam east", 252, 166, 10, 8, "Stranded"),
            ("Orchard", 118, 132, 12, 8, ZombieKinds.Runner),
            ("Valley", 150, 62, 12, 8, "Valley"),
            ("Moor", 56, 46, 16, 10, "Stranded"),
            ("High woods", 262, 70, 16, 10, "Woods"),
            ("Farm", 345, 175, 12, 10, "Farmers"),
            ("Fog bank", 330, 222, 14, 12, "Fog"),
        ])
            Place(new ZC_Spawner(), name, x, z, range, capacity, company);
        var sun = new SceneObject("Sun over the moor", world.SceneObject).Add<DayShift>();
        AddStaticEntity(world, sun);
        // This spawner has the same centre and range as "Moor" in the table. Its capacity of 8
        // comes on top of the 10 there, so the moor has room for 18 when both are at work.
        Place(new ZC_Spawner_Activatable { Activatable = sun }, "Moor by night", 56, 46, 16, 8, "Stranded");
        Place(new ZC_Spawner_Persisted { TotalCapacity = 60 }, "Lost camp", 232, 46, 12, 12, ZombieKinds.Brute);
        // The tents draw sleepers, because of the many beds in one place.
        var tents = new SceneObject("Tents", world.SceneObject) { Transform = { Position = new Vector3(232, 0, 46) } };
        // The lure stands on the centre of "Lost camp", and its range of 24 is twice that of the
        // spawner.
        tents.Add(new ZC_Lure { Intensity = 3, Range = 24, Directionality = 0 });

        // The height is left at 0 here, whereas BuildSleepers asks the world for the land at its
        // place.
        void Place(ZC_Spawner spawner, string name, float x, float z, float range, int capacity, string company) =>
            Settle(new SceneObject(name, world.SceneObject) { Transform = { Position = new Vector3(x, 0, z) } }, spawner, habits, range, capacity, company);
    }

    /// <summary>Adds sleepers around each dark base. Later bases have more of them.</summary>
    private static void BuildDarkBases(World world, HordeHabits habits)
    {
        var bases = new List<BaseSegment>();
        world.GetBelow(bases, includeOff: true);
        foreach (var (id, capacity, company) in ((string, int, string)[])
            [("hilltop", 6, "Stranded"), ("quarry", 10, ZombieKinds.Walker), ("ridge", 14, "Farmers"), ("lighthouse", 18, "Watch")])
        {
            // A base that isn't in the world is skipped, so a mistyped id shows only as a base
            // without sleepers around it.
            if (bases.Find(segment => segment.FileId == id) is not { } segment)
                continue;
            var spawner = new ZC_Spawner { Interval = 20 };
            // Settle has to run before the lines below: it sets the range of 16, from which the
            // crowd range becomes 21, and it adds the spawner to the object that also gets the
            // BaseTargetEnable.
            Settle(new SceneObject("Around it", segment.SceneObject), spawner, habits, 16, capacity, company);
            // The sleepers also walk a little.
            segment.Configuration.CrowdRange = spawner.Range + 5;
            spawner.SceneObject.Add(new BaseTargetEnable
            {
                BaseSegment = segment,
                Target = spawner,
                DefaultState = true,
                Conditions = [new() { RequiredFlags = BaseSegment.ModesFlags.Activated }],
            });
        }
    }

    /// <summary>Places the points that missions fill with sleepers, by their names.</summary>
    private static void BuildSleepers(World world, HordeHabits habits)
    {
        Place("DuneSleepers", new(144, 225), new(147.5f, 227), new(149, 223.5f));
        Place("Doors", new(74, 186), new(88, 188), new(92, 198), new(78, 202), new(68, 196), new(84, 208));

        // At least one place is needed, because the first becomes the position of the object. The
        // places are stored as flat offsets from it: (147.5, 227) after (144, 225) gives 3.5 and
        // 2, with no height. The turn comes from X, so sleepers face different ways but the same
        // ones each time: 147.5 gives 7375 degrees, which is 175 after 20 full turns.
        void Place(string name, params Vector2[] places)
        {
            // A squad that is sent to these sleepers goes to the first of them.
            new SceneObject(name, world.SceneObject) { Transform = { Position = world.GetLandAt(places[0]) } }.Add(new TransformCollectionZombies
            {
                Templates = Assets.Find<ZombieTemplateCollection>(ZombieKinds.Walker),
                StartBehaviour = habits.Emerge,
                Transforms = Array.ConvertAll(places,
                    place => new TransformCollection.TransformData((place - places[0]).AppendY(0), Turn.Euler(0, place.X * 50, 0))),
            });
        }
    }

    /// <summary>
    /// Fills in what the spawners have in common and only then adds the spawner to its object, so
    /// it is complete when it joins the scene. Interval is not touched, so a caller that wants
    /// another one sets it, as BuildDarkBases does.
    /// </summary>
    private static void Settle(SceneObject place, ZC_Spawner spawner, HordeHabits habits, float range, int capacity, string company)
    {
        spawner.Range = range;
        spawner.Capacity = capacity;
        spawner.RotationRandom = 180;
        spawner.EmergeBehaviour = habits.Emerge;
        spawner.Templates = Assets.Find<ZombieTemplateCollection>(company);
        place.Add(spawner);
    }

    /// <summary>A part of the horde, below its registry.</summary>
    private static T AddPart<T>(ZSystem registry, string name) where T : Component, new() =>
        new SceneObject(name, registry.SceneObject).Add<T>();
}
