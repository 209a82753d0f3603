/*
 * Ties the look of the world to where the player is and how far he has come. BuildMoods is the
 * entry: it makes the curtain first, then the camera leans, then the progression, and last the
 * back country loader, the conveyor and the mist. BuildLamps pairs a list of conditions with
 * objects under one "Bay" parent; the helpers build those objects and return them, and
 * WorldProgression gets them with the range of states in which they are enabled. Heights come from
 * the world's land, so the land must exist before this runs.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Missions;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.WorldLogic;

namespace Kelmora.Content.Places;

// What makes the land react to the player: views that tilt, a bay that comes back to life, and scenes of the story.
internal static partial class GameScene
{
    /// <summary>
    /// The local Y of floating things. It works as a world height as long as the bay object isn't
    /// moved.
    /// </summary>
    private const float Waterline = -2;
    /// <summary>
    /// The upper end of a range of states. It must stay above the number of states, which is 6, so
    /// that a thing once shown isn't taken away by later progress.
    /// </summary>
    private const int Forever = 99;

    private static readonly Vector2 Village = new(82, 194), FogBank = new(328, 220);

    /// <summary>
    /// Needs play.World, play.Camera and the game's coordinator to be set. The houses must already
    /// stand below places, because BuildLamps searches there for roofs.
    /// </summary>
    private static void BuildMoods(Play play, SceneObject places)
    {
        var world = play.World!;
        BuildCurtain(Game.Instance!.Coordinator!, world);
        var lens = play.Camera!.Camera.SceneObject;
        // An existing stack is reused, so that the leans and LandingView act on the same one. This
        // also makes sure that the Get for LandingView finds a stack.
        var lean = new CrossSceneReference<CameraModifierStack>(lens.Get<CameraModifierStack>() ?? lens.Add<CameraModifierStack>());
        AddLean(world, lean, "Beach", new(140, 238), 14).Pitch = -10;
        var cliff = AddLean(world, lean, "Cliff foot", new(196, 90), 20);
        cliff.Yaw = 20;
        cliff.Pitch = -8;
        AddLean(world, lean, "Lighthouse", new(256, 198), 24).Bias = new(0, 0, -3);
        lens.Add(new LandingView { View = lens.Get<CameraModifierStack>()!, Game = play.Camera, World = world, Jetty = Landing });
        world.Progression = [BuildLamps(world, places)];
        BackCountryScene.AddLoader(world);
        BuildConveyor(world);
        LayMist(world, FogBank);
    }

    /// <summary>
    /// Lays an eight-cornered area around a place and returns it, so that the caller can set the
    /// pitch, yaw or bias. The radius must be greater than the border, or the corners fold through
    /// the middle.
    /// </summary>
    private static CameraPolygon AddLean(World world, CrossSceneReference<CameraModifierStack> camera, string name, Vector2 place, float radius)
    {
        const int corners = 8;
        const float border = 6;
        var area = new SceneObject($"View at {name}", world.SceneObject);
        area.Transform.Position = new(place.X, 0, place.Y);
        var outline = new PolygonGradient2D.Node[corners];
        for (var i = 0; i < corners; i++)
        {
            // Corner 0 points along +Y of the outline, and corner 2 along +X.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            // The corner and its gradient point the same way and add up to the radius: with 14 for
            // the beach, the corner is 8 from the middle and the gradient covers the last 6.
            outline[i] = new(new Vector2(sin, cos) * (radius - border), new Vector2(sin, cos) * border);
        }
        return (CameraPolygon)area.Add(new CameraPolygon { Nodes = outline, TargetCamera = camera });
    }

    /// <summary>
    /// Makes each lit base bring something back, so that the player sees his progress from the beach. The ferry comes
    /// last, when the story is told, and stays.
    /// </summary>
    private static WorldProgression BuildLamps(World world, SceneObject places)
    {
        var bay = new SceneObject("Bay", world.SceneObject);
        const int bases = 5;
        // One state for each count of lit bases, and one more for the end of the story.
        var states = new WorldProgression.StateData[bases + 1];
        // Slot 0 asks for at least 1 activated base and slot 4 for at least 5. With three bases
        // lit, slots 0 to 2 hold together.
        for (var lit = 0; lit < bases; lit++)
            states[lit].Condition = new WC_ValueGEqual
            {
                Statistic = new WV_BaseCount { Modes = BaseSegment.ModesFlags.Activated },
                Value = lit + 1,
            };
        // The last slot, index 5, doesn't count bases. It is reached in the list below as state
        // bases + 1, because the states there are numbered from 1.
        states[bases].Condition = new WC_MissionComplete { MissionName = ChapterThree.LastMission };
        return (WorldProgression)new SceneObject("Lamps", world.SceneObject).Add(new WorldProgression
        {
            ForceInvoke = true,
            States = states,
            EnabledStates =
            [
                From(1, Float(bay, Bay.Buoy(), new(164, 262), 0)),
                From(2, Float(bay, Bay.FishingBoat(Paint.Teal), new(104, 264), 70)),
                From(2, Float(bay, Bay.FishingBoat(Paint.Red), new(222, 266), 250)),
                From(3, HangWashing(bay, world)),
                From(3, PlantGrove(bay, world)),
                From(4, LightStoves(bay, places)),
                From(bases + 1, MoorFerry(bay)),
            ],
        });

        // Gives the range from the state's number to Forever: From(3, ...) becomes (3, 99), which
        // begins with slot 2 and its three bases.
        static WorldProgression.EnableConditions From(int lamps, SceneObject thing) => new(new(thing), (lamps, Forever));
    }

    /// <summary>
    /// The place is a point on the map: its Y becomes the local Z, and the height is Waterline
    /// whatever the land below is like.
    /// </summary>
    private static SceneObject Float(SceneObject bay, Mesh mesh, Vector2 place, float yaw)
    {
        var thing = new SceneObject(mesh.Name, bay);
        thing.Transform.LocalPosition = new(place.X, Waterline, place.Y);
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        thing.Add(new MeshFilter { Mesh = mesh });
        thing.Add(new MeshRenderer { Materials = Surfaces.Lit });
        // With a speed of 0 the thing keeps its yaw and just bobs.
        thing.Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = 0, Actions = SpinOnAxis.OtherActions.Bob });
        return thing;
    }

    /// <summary>Adds the moored ferry. It answers when the player presses it.</summary>
    private static SceneObject MoorFerry(SceneObject bay)
    {
        // The berth's own height is dropped here, since Float puts the hull at the waterline.
        var ferry = Float(bay, Ferry.Build(), Outro.Berth.XZ(), Outro.Heading);
        ferry.Layer = Layers.Pick;
        // The box reaches from 1 below the ferry's origin to 9 above it, so that a press on the
        // hull or the upper parts counts.
        ferry.Add(new BoxCollider { Centre = new(0, 4, 0), Size = new(7, 10, 25) });
        ferry.Add(new EAnswering
        {
            Sound = SoundTable.Find("ferry"),
            Words = ["The ferry. Eleven years late, and very sorry.", "Nobody has asked for a ticket yet."],
        });
        return ferry;
    }

    /// <summary>
    /// The land positions are used as local ones, which is right because neither the washing nor
    /// the bay is moved from its parent's origin.
    /// </summary>
    private static SceneObject HangWashing(SceneObject bay, World world)
    {
        var washing = new SceneObject("Washing", bay);
        ReadOnlySpan<(Vector2 Place, float Yaw)> lines = [(new(87.2f, 206.6f), 30), (new(73, 204), 100), (new(96, 188), 160)];
        foreach (var (place, yaw) in lines)
        {
            // The yaw also goes into the making of the mesh, so a new angle here can change more
            // than the direction.
            var line = Bay.WashingLine((int)yaw);
            var thing = washing.Joint(line.Name, world.GetLandAt(place), yaw);
            thing.Add(new MeshFilter { Mesh = line });
            thing.Add(new MeshRenderer { Materials = Surfaces.Lit });
        }
        return washing;
    }

    /// <summary>Adds smoke over the roofs of the village.</summary>
    private static SceneObject LightStoves(SceneObject bay, SceneObject places)
    {
        var smoke = new SceneObject("Smoke", bay);
        var houses = new List<MeshRenderer>();
        // Houses that are switched off are found too, so smoke doesn't depend on what is visible
        // while the world is built.
        places.GetBelow(houses, includeOff: true);
        // A house is known by the name of the object that holds its renderer, and by being less
        // than 30 from the middle of the village. Renaming the models would leave the roofs
        // without smoke, with no error. The chimney top is a point in the house's own space, so it
        // is converted to follow the house's turn.
        foreach (var house in houses)
            if (house.SceneObject.Name.StartsWith("House", StringComparison.Ordinal) && Vector2.Distance(house.Transform.Position.XZ(), Village) < 30)
                Template.Instantiate(Bursts.ChimneySmoke, smoke).Transform.Position = house.Transform.PointToWorld(Ruins.ChimneyTop);
        return smoke;
    }

    /// <summary>Makes the black curtain, behind which the view changes to a scene of the story and back.</summary>
    private static void BuildCurtain(Coordinator coordinator, World world)
    {
        var curtain = RectObjects.NewRect("Curtain");
        // The curtain becomes a sibling of the world, not a child.
        curtain.Transform.SetParent(world.SceneObject.Transform.Parent);
        // One below the splash, which is therefore still drawn over the curtain.
        curtain.Add<Canvas>().SortOrder = Style.SplashOrder - 1;
        var black = curtain.AddRect<Image>("Black");
        black.RectTransform.Fill();
        // It starts fully transparent and takes no presses, so it neither hides nor blocks the
        // game until the overlay colours it.
        black.Color = Color.Black.WithAlpha(0);
        black.IsHitTarget = false;

        // The object is inactive before the manager is added, and nothing in this method turns it
        // on.
        var manager = new SceneObject("Cinematics", world.SceneObject) { Active = false };
        coordinator.CinematicManager = (CinematicManager)manager.Add(new CinematicManagerKv { Overlay = black.SceneObject.Add<ColourOverlays>() });
    }
}
