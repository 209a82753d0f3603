using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Content.Pages;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Persistence;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Terrain;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

/// <summary>The scene of the game itself: its root, its purse, its world with all systems, and the land.</summary>
internal static partial class GameScene
{
    public static IEnumerable<object?> Build(Scene scene)
    {
        var land = StarterLand.Load();
        // The land isn't used by anything yet, so it can be unpacked on another thread.
        var loading = Task.Run(land.RequireLoaded);
        land.BakedLayers?.RequireAlbedoHeightArray(true);
        foreach (var shader in (string[])["Lit", "Land", "Ocean", "SkyDome", "Particle", "Bullet", "Splat", "HealthBar", "Label", "PathRibbon", "GroundMark",
            "Unlit", "Beam", "Bolt", "Hologram"])
        {
            GraphicsDevice.Current.Prepare(new Material(shader));
            yield return null;
        }
        while (!loading.IsCompleted)
            yield return null;
        loading.GetAwaiter().GetResult();
        var places = new StarterPlaces(land);
        foreach (var step in places.Build())
            yield return step;

        // This sends the textures to the graphics card now, so that the first picture of the land doesn't wait for
        // them.
        if (land.BakedLayers?.RequireAlbedoHeightArray(true) is { } ground)
            GraphicsDevice.Current.Prepare(ground);
        var clouds = Clouds.MakeCover();
        ShaderGlobals.SetTexture("_CloudCoverTex", clouds);
        GraphicsDevice.Current.Prepare(clouds);
        // Otherwise these would be drawn at the first step and at the first shot.
        foreach (var mark in (Sprite[])[Marks.Footprint, Marks.Steps, Marks.Scuff, Marks.Scorch, Trails.Bullet, Trails.Nail, Trails.Pea])
            GraphicsDevice.Current.Prepare(mark.Texture);
        // There are only a few pauses. The splash keeps moving, and hardly slows down the start.
        yield return null;

        var root = new SceneObject("Game");
        var game = root.Add<Game>();
        game.SaveLoader = root.Add<GameSaveLoader>();
        game.Store = root.Add<StoreManager>();
        game.QualityManager = root.Add<QualityManager>();
        game.Settings = (Settings)root.Add(new Settings { AudioMixer = Assets.Find<AudioMixer>("Game") });
        game.AdvertManager = root.Add<AdvertManager>();
        root.Add(new GamesService { ListUI = ServiceListPage.Page.Reference });
        game.Coordinator = root.Add<Coordinator>();
        game.Scripting = root.Add<Scripting>();
        game.Graphics = new Game.GraphicSet { CompleteIcon = Icons.TickOnDisc, CompleteIconFlat = Icons.Tick };
        game.PlayUIRef = PlayPage.Page.Reference;
        game.DevModeRef = DeveloperPage.Page.Reference;

        var play = game.Play = root.Add<Play>();
        play.IdleIncomeDlg = IdleIncomePage.Page.Reference;
        play.TimeScale = root.Add<TimeScaleManager>();
        play.PlayRegistry = root.Add<PlayRegistry>();
        play.Store_Play = root.Add<StoreContext_Play>();
        play.Store_Inventory = root.Add<StoreContext_Inventory>();
        BuildStore(play);
        play.World = BuildWorld(root, land);
        places.Walls.Transform.SetParent(play.World.Transform);
        play.Camera = BuildCameras(root);
        BuildEffects(play);
        BuildBases(play);
        yield return null;
        BuildBalloons(play.World);
        BuildTraders(play.World);
        BuildHorde(play);
        BuildSquad(play);
        yield return null;
        BuildVehicles(play);
        BuildRange(play.World);
        BuildHeroes(game, play.World);
        BuildHands(play);
        BuildSounds(root);
        BuildMoods(play, places.Root);
        BuildFinds(play);
        BuildZones(play.World);
        BuildMissions(game, places.BigWheel);
        places.MakeRoom(play.World.StaticEntities!.StaticEntities);
        BuildVoices(play);
        BuildPlaceSounds(play.World);
        yield return null;

        // The birds are left out at the lowest quality.
        game.QualityManager.QualityConditions = [new(1, places.Birds)];
        scene.Add(places.Root);
        scene.Add(root);
    }

    private static World BuildWorld(SceneObject root, HTerrainData land)
    {
        var world = new SceneObject("World", root).Add<World>();
        // Systems are stepped in this order.
        world.BaseSegmentSystem = AddSystem<BaseSegmentSystem>(world, "Bases");
        world.UpgradeSystem = AddSystem<UpgradeSystem>(world, "Upgrades");
        world.BattleSystem = AddSystem<BattleSystem>(world, "Battles");
        world.ChallengeSystem = AddSystem<ChallengeSystem>(world, "Challenges");
        world.MissionSystemV2 = AddSystem<MissionSystemV2>(world, "Missions");
        world.ZombieSystem = AddSystem<ZSystem>(world, "Zombies");
        AddSystem<TaskQueueSystem>(world, "Tasks");
        world.VariablesSystem = AddSystem<VariablesSystem>(world, "Tags");
        world.PolyHit = AddSystem<PlayerHitPolygonManager>(world, "Areas");
        world.PolySceneLoader = AddSystem<PolygonSceneLoadManager>(world, "Regions");
        world.PassiveIncome = AddSystem<PassiveIncomeSystem>(world, "Income");
        world.EntityMap = AddSystem<EntityMap>(world, "Entity map");
        world.TimeOfDay = Daylight.Build(world.SceneObject);
        world.SceneObject.Add<LampLight>();
        world.SceneObject.Add(new LampGlow { Sky = world.TimeOfDay.Light });
        world.SceneObject.Add<WorldGizmos>();
        world.TerrainSystem = land;
        world.TerrainVisuals = StarterLand.AddVisuals(new SceneObject("Land", world.SceneObject), land);
        world.TerrainDecorations = (TerrainDecorations)new SceneObject("Decorations", world.SceneObject).Add(
            new TerrainDecorations { Terrain = world.TerrainVisuals, GenerateInstancePositions = new ComputeShader("PlaceDecorations") });
        world.NavigationManager = new SceneObject("Ways", world.SceneObject).Add<NavigationManager>();
        // People and vehicles can't go further than where the land disappears in the mist. The horde comes out of it.
        const float mist = 10;
        foreach (var way in (ReadOnlySpan<Vector2>)[-Vector2.UnitX, Vector2.UnitX, -Vector2.UnitY])
            world.NavigationManager.SceneObject.Add(new NavObstacle
            {
                Centre = (world.Size / 2 + way * (world.Size - new Vector2(mist))).AppendY(0),
                Size = world.Size.AppendY(0)
            });
        var sight = new SceneObject("Sight", world.SceneObject);
        world.LOSSystem = sight.Add<LOSSystem>();
        world.LOSManager = sight.Add<LOSManager>();

        return world;
    }

    /// <summary>
    /// How far north the view can go: behind the last wreck and the ferry's way. Beyond is only the sea.
    /// </summary>
    private const float OpenSea = 272;

    /// <summary>The camera that the player steers, and the one that draws.</summary>
    private static CameraGame BuildCameras(SceneObject root)
    {
        var view = new SceneObject("Play camera", root);
        view.Transform.Position = new(StarterLand.Shore.Place.X, 45, StarterLand.Shore.Place.Y - 32);
        view.Transform.Rotation = Turn.Euler(55, 0, 0);
        var lens = (Camera)view.Add(new Camera { FieldOfView = 45, Enabled = false, CullingMask = Layers.SeenOnLand });
        var camera = (CameraGame)view.Add(new CameraGame { FarthestNorth = OpenSea, Camera = lens, CameraShake = view.Add<CameraShake>() });
        // The bottom of the screen is covered, so a target that the camera follows stands a little higher.
        camera.ActiveArea = new(0, 0.16f, 1, 0.84f);

        var stack = new SceneObject("Cameras", root);
        var main = new SceneObject("Main camera", stack);
        stack.Add(new CameraManagerZombies
        {
            MainCamera = (Camera)main.Add(new Camera { IsMain = true, ShadowDistance = 140, CullingMask = Layers.SeenOnLand }),
            // The listener is an object of its own, because it is over the middle of the view, and not at the camera.
            Listener = new SceneObject("Ear", main).Add<AudioListener>(),
            CameraShake = stack.Add<CameraShake>(),
        });
        return camera;
    }

    /// <summary>Adds a part of the world, on an object of its own below it.</summary>
    private static T AddSystem<T>(World world, string name) where T : Component, new() =>
        new SceneObject(name, world.SceneObject).Add<T>();
}
