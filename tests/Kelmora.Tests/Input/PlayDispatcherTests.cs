/*
 * Drives the play view with keys, mouse, wheel and touches through PlayedHands, and checks where
 * the camera goes and which interaction gets a gesture. The camera tests compare world.Place,
 * where the camera is, and world.Under, the ground at a point of the screen, before and after the
 * input. MoveTo and Hold let the world step by themselves, while calls on world.Device show their
 * effect only after a step. The last two tests set up the interactions and shapes by hand and ask
 * the dispatcher who takes a press and what a ray hits.
 */
using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Tests.Terrain;

namespace Kelmora.Tests.Input;

public class PlayDispatcherTests
{
    /// <summary>
    /// Panning is expected to cover Height / 70 = 0.5 units in a step, the measure for keys and
    /// edges alike: 30 steps make about 15.
    /// </summary>
    private const float Height = 35;

    [Fact]
    public void Held_keys_pan_and_the_view_coasts_on_for_a_moment()
    {
        using var world = new PlayedHands(Height);
        world.Hold(Key.Right);
        Assert.Equal(Height / 70, world.Place.X, 1e-4f);
        world.Hold(Key.W, 30);
        var (x, z) = (world.Place.X, world.Place.Z);
        Assert.InRange(z, 14, 16);
        world.Run(2);
        var coasted = world.Place.Z;
        Assert.InRange(coasted - z, 0.5f, 10);
        world.Run(1);
        Assert.Equal((x, coasted), (world.Place.X, world.Place.Z));
    }

    [Fact]
    public void The_view_does_not_return_to_the_squad_while_the_player_still_moves_the_mouse()
    {
        using var world = new PlayedHands(Height);
        world.Camera.SetFollowTarget(world.Scene.Add("Hero").Transform, default, default, autoCancel: false);
        world.Run(3);
        world.Hold(Key.Right, 60);
        world.Run(2);
        var away = world.Place.X;
        for (var i = 0; i < 5; i++)
        {
            // One pixel every 2 seconds is enough to keep the view away for 10 seconds. With a
            // resting mouse it then has 14 seconds to come at least half of the way back to the
            // hero at 0.
            world.MoveTo(400 + i, 300);
            world.Run(2);
        }
        Assert.Equal(away, world.Place.X, 0.1f);
        world.Run(14);
        Assert.InRange(world.Place.X, -1, away / 2);
    }

    /// <summary>In any direction of the view, the right key moves it to the right of the screen.</summary>
    [Theory]
    [InlineData(90, 0, -1)]
    [InlineData(180, -1, 0)]
    public void Keys_move_a_turned_view_as_the_player_sees_it(float yaw, float x, float z)
    {
        using var world = new PlayedHands(Height);
        // Turned by 90 degrees, the view looks along +X and has -Z on its right, so the key moves
        // it by -0.5 in Z.
        world.Camera.Transform.Rotation = Turn.Euler(55, yaw, 0);
        world.Hold(Key.Right);
        Assert.Equal((x * Height / 70, z * Height / 70), (world.Place.X, world.Place.Z), Near);
    }

    /// <summary>Tilting may have brought the camera below the lowest or above the highest place that the wheel allows.</summary>
    [Theory]
    [InlineData(8, 1, 1)]
    [InlineData(8, -1, 1 / 0.9f)]
    [InlineData(100, -1, 1)]
    [InlineData(100, 1, 0.9f)]
    public void The_wheel_never_zooms_the_wrong_way(float height, float notches, float share)
    {
        using var world = new PlayedHands(height);
        world.MoveTo(500, 300);
        var ground = world.Under(500, 300);
        var away = Vector3.Distance(ground, world.Place);
        world.Device.Scroll(new(0, notches));
        world.Step();
        // The wheel's limits are heights of 18 and 80. From 8, zooming in leaves the distance as
        // it was, a share of 1, while zooming out lengthens it to 1 / 0.9. From 100 it is the
        // other way round, with 0.9 for zooming in.
        Assert.Equal(share, Vector3.Distance(ground, world.Place) / away, 0.001f);
    }

    [Theory]
    [InlineData(0, 300, -1, 0)]
    [InlineData(999, 300, 1, 0)]
    [InlineData(500, 599, 0, 1)]
    [InlineData(500, 1, 0, -1)]
    [InlineData(-1, 300, 0, 0)]
    [InlineData(500, 601, 0, 0)]
    [InlineData(0, 0, -0.7071f, -0.7071f)]
    [InlineData(40, 300, 0, 0)]
    public void Screen_edges_push_from_within_the_window(float x, float y, float pushX, float pushY)
    {
        using var world = new PlayedHands(Height);
        world.MoveTo(500, 300);
        world.MoveTo(x, y);
        // The window is 1000 by 600. Places outside it or 40 pixels inside push nothing, and a
        // corner pushes with a total length of 1, which is 0.7071 along each axis.
        Assert.Equal((pushX * Height / 70, pushY * Height / 70), (world.Place.X, world.Place.Z), Near);

        var place = world.Place;
        world.Device.Focus(false);
        // Two seconds let the push run out. After that, a mouse left at the edge of a window
        // without focus must not move the view.
        world.Run(2);
        var rest = world.Place;
        world.Run(1);
        Assert.Equal(rest, world.Place);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_edge_of_the_screen_moves_the_view_again_only_once_the_mouse_moves_after_a_key_or_touch(bool touches)
    {
        using var world = new PlayedHands(Height);
        world.MoveTo(500, 300);
        world.MoveTo(999, 300);
        // The key moves the view, too, but the resting mouse adds nothing.
        if (touches)
            world.Device.TouchDown(0, new(500, 300));
        else
            world.Device.Press(Key.W);
        world.Run(2);
        // Two seconds let the earlier push of the edge fade. W moves the view along Z, so X tells
        // the part of the edge from that of the key.
        var before = world.Place.X;
        world.Run(1);
        Assert.Equal(before, world.Place.X);
        world.MoveTo(999, 301);
        Expect.More(world.Place.X, before);
    }

    /// <summary>When the screen shrinks, the system puts a resting mouse into the new corner.</summary>
    [Fact]
    public void The_view_stays_when_the_screen_shrinks_until_the_mouse_moves()
    {
        using var world = new PlayedHands(Height);
        world.MoveTo(900, 300);
        world.Device.Resize(800, 450);
        // This move plays the part of the system's: 799 is the last column of the new width, yet
        // it must not push. One more pixel then counts as the player's own move.
        world.MoveTo(799, 300);
        world.Run(1);
        Assert.Equal(0, world.Place.X);
        world.MoveTo(799, 301);
        Expect.More(world.Place.X, 0);
    }

    [Theory]
    [InlineData(800, 450, 2, 35 * 0.81f)]
    [InlineData(120, 80, -1, 35 / 0.9f)]
    [InlineData(500, 300, 40, 18)]
    [InlineData(500, 300, -40, 80)]
    public void The_wheel_zooms_at_the_cursor_between_its_limits(float x, float y, float notches, float height)
    {
        using var world = new PlayedHands(Height);
        world.MoveTo(x, y);
        var ground = world.Under(x, y);
        world.Device.Scroll(new(0, notches));
        world.Step();
        // The sea lies two units below zero.
        Assert.Equal(MathF.Abs(notches) > 2 ? height : (height / 35 * 37) - 2, world.Place.Y, 1e-3f);
        Expect.Less(Vector3.Distance(ground, world.Under(x, y)), 0.01f);

        // The sideways part of the scroll, 12, must neither shift the ground under the cursor nor
        // tilt the horizon.
        world.Device.Scroll(new(12, 1));
        world.Step();
        Expect.Less(Vector3.Distance(ground, world.Under(x, y)), 0.01f);
        Assert.Equal(0, world.Camera.Transform.Right.Y, 1e-5f);
    }

    [Fact]
    public void The_wheel_does_not_move_the_view_at_the_sky_or_over_a_list_or_a_panel()
    {
        using var world = new PlayedHands(Height, pitch: 0);
        // In a level view the upper half of the screen shows the sky, so the wheel finds no ground
        // to zoom at.
        world.MoveTo(500, 500);
        world.Device.Scroll(new(0, 1));
        world.Step();
        Assert.Equal(Height, world.Place.Y);

        foreach (var kind in (Component[])[new ScrollView(), new GUITabManager { AutoDisable = false, OffsetOpen = default, OffsetSlide = default }])
        {
            var part = world.Root.AddRect<Image>("Part");
            part.RectTransform.Fill();
            part.SceneObject.Add(kind);
            world.MoveTo(500, 100);
            world.Device.Scroll(new(0, 1));
            world.Step();
            Assert.Equal(Height, world.Place.Y);
            part.SceneObject.Active = false;
        }
    }

    [Fact]
    public void The_middle_button_pulls_the_ground_along_and_a_flick_goes_on_for_a_while()
    {
        using var world = new PlayedHands(Height);
        world.MoveTo(300, 200);
        var ground = world.Under(300, 200);
        world.Device.Press(MouseButton.Middle);
        world.Step();
        for (var i = 1; i <= 10; i++)
            world.MoveTo(300 + 20 * i, 200 + 10 * i);
        // Ten moves of (20, 10) take the cursor from (300, 200) to (500, 300), and the grabbed
        // ground has to come along.
        Expect.Less(Vector3.Distance(ground, world.Under(500, 300)), 0.05f);

        world.Device.Release(MouseButton.Middle);
        var released = world.Place;
        world.Run(1);
        Assert.InRange(released.X - world.Place.X, 1, 20);

        // A mouse that rests before the button is released stops the land.
        world.Device.Press(MouseButton.Middle);
        world.Step();
        world.MoveTo(400, 300);
        world.Run(0.6);
        released = world.Place;
        world.Device.Release(MouseButton.Middle);
        world.Run(1);
        Expect.Less(Vector3.Distance(released, world.Place), 0.1f);
    }

    [Fact]
    public void Hilly_land_stands_still_under_a_resting_mouse()
    {
        using var world = new PlayedHands(Height);
        var land = Terrains.Create(100, 100);
        // Heights jump between neighbours (0, 37, 74, 21 and so on), so the ground under the
        // cursor changes its height from place to place.
        for (var i = 0; i < land.HeightMap.HeightCells.Length; i++)
            land.HeightMap.HeightCells[i].Height = (short)(i * 37 % 90);
        world.Play.World!.TerrainSystem = land;
        world.Camera.Transform.Position = new(70, Height, 70);
        world.MoveTo(300, 200);
        world.Device.Press(MouseButton.Middle);
        world.Step();
        for (var i = 1; i <= 15; i++)
        {
            world.MoveTo(300 + 23 * i, 200 + 13 * i);
            var place = world.Place;
            world.Step();
            Assert.Equal(place, world.Place);
        }
    }

    [Fact]
    public void The_player_cannot_fly_away_from_the_land()
    {
        using var world = new PlayedHands(Height);
        world.Play.World!.TerrainSystem = Terrains.Create(100, 100);
        // The keys are held one after the other in the same world, so each run starts where the
        // last one stopped. Only the side that the key heads for is checked, by the ground in the
        // middle of the screen.
        foreach (var (key, isAway) in ((Key, Func<Vector3, bool>)[])[(Key.A, p => p.X < 0), (Key.D, p => p.X > 200), (Key.S, p => p.Z < 0),
            (Key.W, p => p.Z > 173)])
        {
            world.Hold(key, 600);
            Assert.False(isAway(world.Under(500, 300)));
        }
    }

    [Fact]
    public void A_flick_between_two_slow_frames_is_not_lost()
    {
        using var world = new PlayedHands(Height);
        world.MoveTo(300, 200);
        // The ground to be pulled is where the button goes down, (320, 240), not where the mouse
        // was in the last frame. Press, moves and release all arrive before the next step.
        var ground = world.Under(320, 240);
        world.Device.MoveMouse(new(320, 240));
        world.Device.Press(MouseButton.Middle);
        world.Device.MoveMouse(new(400, 300));
        world.Device.MoveMouse(new(500, 350));
        world.Device.Release(MouseButton.Middle);
        world.Step(2, 0.1);
        Expect.Less(Vector3.Distance(ground, world.Under(500, 350)), 0.05f);
        var pulled = world.Place;
        world.Run(1);
        Assert.InRange(pulled.X - world.Place.X, 1, 60);
    }

    [Fact]
    public void Other_views_and_typed_letters_do_not_move_the_camera()
    {
        using var world = new PlayedHands(Height);
        var place = world.Place;
        world.Device.StartTextInput(default, default);
        world.Hold(Key.W, 5);
        world.Device.StopTextInput();
        world.Step();
        // In the base view the edge, a key, the wheel and the middle button are tried in turn, and
        // none may move the camera.
        world.Page.View(UIPlay.ViewModes.Base);
        world.MoveTo(0, 300);
        world.Hold(Key.W, 5);
        world.Device.Scroll(new(0, 1));
        world.Device.Press(MouseButton.Middle);
        world.Step();
        world.MoveTo(300, 400);
        Assert.Equal(place, world.Place);
    }

    public enum Takers { None, Camera, Placement, Game, Order, Move }

    [Theory]
    [InlineData(MouseButton.Left, null, false, true, Takers.Game)]
    [InlineData(MouseButton.Right, null, false, true, Takers.Order)]
    [InlineData(MouseButton.Right, null, false, false, Takers.Move)]
    [InlineData(MouseButton.Middle, null, false, true, Takers.None)]
    [InlineData(MouseButton.Left, Key.LeftAlt, true, true, Takers.Camera)]
    [InlineData(MouseButton.Left, Key.Space, false, true, Takers.Camera)]
    [InlineData(MouseButton.Left, null, true, true, Takers.Placement)]
    [InlineData(null, null, true, true, Takers.Placement)]
    [InlineData(null, null, false, true, Takers.None)]
    public void Each_gesture_belongs_to_one_interaction(MouseButton? button, Key? key, bool places, bool canOrder, Takers taker)
    {
        using var world = new PlayedHands();
        var page = world.Page.SceneObject;
        var camera = page.Add<UXCameraControls>();
        var placement = page.Add<UXPlacement>();
        var order = (Order)page.Add(new Order { Accepts = canOrder });
        var move = page.Add<UXEntityMoveInteraction>();
        var game = page.Add<UXGameInteractionDispatcher>();
        (game.CameraControls, game.EntityOrder, game.EntityMove) = (camera, order, move);
        move.Initialise(game);
        world.Dispatcher.GameInteractions = game;
        world.Dispatcher.Placement = placement;
        world.Play.World!.Squad = page.Add<Kelmora.Units.Squad>();
        world.Play.PlacementManager = page.Add<PlacementManager>();
        if (places)
            world.Play.PlacementManager.BeginPlacement(new SceneObject("House").Add<EBuilding>(), null);

        // The key goes down before the button because it decides who gets the press: with Alt
        // held, the camera takes it even while a building is being placed.
        if (key is { } held)
            world.Device.Press(held);
        world.MoveTo(400, 300);
        if (button is { } pressed)
            world.Device.Press(pressed);
        world.Step(3);

        IInteraction? expected = taker switch
        {
            Takers.Camera => camera,
            Takers.Placement => placement,
            Takers.Game => game,
            Takers.Order => order,
            Takers.Move => move,
            _ => null,
        };
        // There is one performance in every case, and without a taker its interaction is null. A
        // placement takes it even with no button down, and a right click that the order refuses
        // falls to the move.
        Assert.Same(expected, Assert.Single(world.Dispatcher.Performances).Interaction);
    }

    [Fact]
    public void Picking_finds_the_nearest_of_a_kind_and_the_owner_of_a_shape()
    {
        using var world = new PlayedHands();
        var house = world.Add<House>("House");
        house.SceneObject.Layer = 9;
        // The house has no shape of its own, so the wall, 5 units away, has to lead back to it.
        // The stone at 3 stands in front.
        new SceneObject("Wall", house.SceneObject) { Layer = 9 }.Add<BoxCollider>().Transform.Position = new(0, 0, 5);
        var stone = world.Add<SphereCollider>("Stone");
        stone.SceneObject.Layer = 9;
        stone.Transform.Position = new(0, 0, 3);
        world.Dispatcher.PickLayer = 1 << 9;
        var ray = new Ray(default, Vector3.UnitZ);

        Assert.Same(stone, world.Dispatcher.RaycastEntity(ray));
        // Asked for a House, the ray passes the nearer stone and goes on to the wall.
        Assert.Same(house, world.Dispatcher.RaycastEntity<House>(ray, 100, null));
        stone.SceneObject.Active = false;
        Assert.Same(house, world.Dispatcher.RaycastEntity(ray));
        house.SceneObject.Active = false;
        Assert.Null(world.Dispatcher.RaycastEntity(ray));
    }

    /// <summary>
    /// Serves as the comparer for Assert.Equal, since turned directions leave rounding errors. Both
    /// axes must agree to within 0.001.
    /// </summary>
    private static bool Near((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) < 1e-3f && MathF.Abs(a.Y - b.Y) < 1e-3f;

    private sealed class Order : UXEntityOrderInteraction
    {
        public bool Accepts { get; init; } = true;
        /// <summary>
        /// Takes a press only while there is no instance yet, so Accepts alone decides the cases of
        /// the test above.
        /// </summary>
        public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance) => Accepts && instance is null;
        public override bool OnBegin(Performance performance) => true;
    }

    private sealed class House : Component, IPlayItem;
}
