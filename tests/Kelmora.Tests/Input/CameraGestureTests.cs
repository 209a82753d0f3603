using Kelmora.Bases;
using Kelmora.Content.Pages;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

public class CameraGestureTests
{
    private const float Height = 35;

    [Fact]
    public void The_ground_stays_under_a_finger_and_the_view_coasts_on()
    {
        using var world = Begin();
        var ground = world.Under(300, 200);
        world.Device.TouchDown(0, new(300, 200));
        world.Step(2);
        Drag(world, 0, new(300, 200), new(500, 320));
        Expect.Less(Vector3.Distance(ground, world.Under(500, 320)), 0.1f);
        var released = world.Place;
        world.Device.TouchUp(0, new(500, 320));
        world.Run(1);
        Assert.InRange(released.X - world.Place.X, 1, 20);

        // A finger that rests before it leaves the screen stops the land.
        world.Device.TouchDown(0, new(300, 200));
        world.Step(2);
        Drag(world, 0, new(300, 200), new(500, 320));
        world.Run(0.5);
        released = world.Place;
        world.Device.TouchUp(0, new(500, 320));
        world.Run(1);
        Assert.Equal(released.X, world.Place.X, 0.05f);
    }

    [Fact]
    public void Two_fingers_zoom_and_twist_about_the_point_between_them()
    {
        using var world = Begin();
        var ground = world.Under(500, 300);
        var far = Vector3.Distance(world.Place, ground);
        Pinch(world, 80, 160);
        // The first 16 pixels of a pinch do not move the view, because the fingers may only be tapping.
        Assert.Equal(96f / 160, Vector3.Distance(world.Place, ground) / far, 0.05f);
        Expect.Less(Vector3.Distance(ground, world.Under(500, 300)), 1);
        // A pinch brings the view no nearer than the wheel does.
        Pinch(world, 20, 400);
        Assert.InRange(world.Place.Y, 17.9f, 18.5f);

        world.Device.TouchDown(0, new(400, 300));
        world.Device.TouchDown(1, new(600, 300));
        world.Step(3);
        Twist(0, 10);
        // The ground under a finger turns with it.
        var held = world.Under(At(10).X, At(10).Y);
        Twist(10, 30);
        Expect.Less(Vector3.Distance(held, world.Under(At(30).X, At(30).Y)), 0.6f);

        void Twist(int from, int to)
        {
            for (var i = from + 1; i <= to; i++)
            {
                world.Device.TouchMove(0, new Vector2(1000, 600) - At(i));
                world.Device.TouchMove(1, At(i));
                world.Step();
            }
        }

        Vector2 At(int degrees) => new(500 + 100 * MathF.Cos(degrees * Scalar.ToRadians), 300 + 100 * MathF.Sin(degrees * Scalar.ToRadians));
    }

    [Theory]
    [InlineData(Key.LeftAlt)]
    [InlineData(Key.Space)]
    public void A_key_turns_the_view_about_its_middle(Key key)
    {
        using var world = Begin();
        var middle = world.Under(500, 300);
        world.Device.Press(key);
        world.MoveTo(300, 300);
        world.Device.Press(MouseButton.Left);
        world.Step(2);
        for (var i = 1; i <= 10; i++)
            world.MoveTo(300 + 4 * i, 300);
        Expect.More(MathF.Abs(world.Camera.Transform.Forward.X), 0.1f);
        Expect.Less(Vector3.Distance(middle, world.Under(500, 300)), 0.3f);

        // However far the mouse moves, the view neither sinks into the ground nor turns over.
        foreach (var y in (int[])[600, 0, 600])
            for (var i = 0; i < 20; i++)
            {
                world.MoveTo(340, float.Lerp(300, y, i / 20f));
                Assert.InRange(world.Camera.Transform.Forward.Y, -0.997f, -0.34f);
                Expect.More(world.Place.Y, 5);
            }
        Expect.Less(Vector3.Distance(middle, world.Under(500, 300)), 1);
    }

    [Theory]
    [InlineData(1, 0.2f, 60, 1)]
    [InlineData(1, 0.7f, 60, 2)]
    [InlineData(1, -0.7f, 60, 0)]
    [InlineData(0, -0.9f, 60, 0)]
    [InlineData(1, 0.3f, 3, 2)]
    [InlineData(1, -0.3f, 3, 0)]
    public void A_swipe_changes_between_the_views_of_a_base(int from, float stages, int frames, int to)
    {
        using var world = Begin();
        var segment = world.Add<BaseSegment>();
        segment.Stages = segment.SceneObject.Add<BaseSegmentStages>();
        segment.Stages.Stages = [AddStage(0), AddStage(20), AddStage(40)];
        segment.Stages.CurrentStageId = from;
        segment.Stages.SetStageIdF(from);
        world.Page.Active = segment;
        world.Page.View(UIPlay.ViewModes.Base);

        // The views lie 20 apart, and 150 pixels move the ground from one to the next.
        var start = new Vector2(500, 300);
        var way = new Vector2(0, -150) * stages;
        world.Device.TouchDown(0, start);
        world.Step(2);
        for (var i = 1; i <= frames; i++)
        {
            world.Device.TouchMove(0, start + way * ((float)i / frames));
            world.Step();
        }
        if (frames > 10)
            world.Step(30);
        world.Device.TouchUp(0, start + way);
        world.Step(2);
        Assert.Equal(to, segment.Stages.CurrentStageId);

        BaseSegmentStage AddStage(float z)
        {
            var eye = world.Add<Camera>();
            eye.Enabled = false;
            eye.FieldOfView = 90;
            eye.Transform.Position = new(0, 40, z);
            eye.Transform.Rotation = Turn.Euler(90, 0, 0);
            var stage = segment.Stages!.SceneObject.Add<BaseSegmentStage>();
            stage.SetActiveCamera(new RawCamera(eye));
            return stage;
        }
    }

    [Fact]
    public void The_view_of_a_base_with_a_single_view_does_not_move()
    {
        using var world = Begin();
        var stages = world.Add<BaseSegmentStages>();
        var stage = stages.SceneObject.Add<BaseSegmentStage>();
        stage.SetActiveCamera(new RawCamera(world.Camera.Camera));
        stages.Stages = [stage];
        Assert.InRange(UXCameraControlsSegment.GetInterpolationDelta(stages, new(500, 300), new(500, 100)), -0.5f, 0.5f);
    }

    [Fact]
    public void A_swipe_does_not_go_past_views_between_which_the_ground_hardly_moves()
    {
        using var world = Begin();
        var stages = world.Add<BaseSegmentStages>();
        stages.Stages = [AddStage(0), AddStage(5)];
        Assert.InRange(UXCameraControlsSegment.GetInterpolationDelta(stages, new(500, 300), new(500, 100)), -0.5f, 1.5f);

        BaseSegmentStage AddStage(float z)
        {
            var eye = world.Add<Camera>();
            eye.Enabled = false;
            (eye.FieldOfView, eye.Transform.Position, eye.Transform.Rotation) = (90, new(0, 40, z), Turn.Euler(90, 0, 0));
            var stage = stages.SceneObject.Add<BaseSegmentStage>();
            stage.SetActiveCamera(new RawCamera(eye));
            return stage;
        }
    }

    private static PlayedHands Begin()
    {
        var world = new PlayedHands(Height);
        world.Add<Dragging>();
        // The game's own interactions take the place of the plain ones.
        world.Surface.SceneObject.Active = false;
        world.Dispatcher.Enabled = false;
        world.Page.SceneObject.Rect().Fill();
        world.Page.PlayDispatcher = WorldHands.Build(world.Page.SceneObject);
        world.Page.InitializeAndShow(world.Play);
        world.Step(2);
        return world;
    }

    private static void Drag(PlayedHands world, int finger, Vector2 from, Vector2 to, int frames = 10)
    {
        for (var i = 1; i <= frames; i++)
        {
            world.Device.TouchMove(finger, Vector2.Lerp(from, to, (float)i / frames));
            world.Step();
        }
    }

    private static void Pinch(PlayedHands world, float from, float to)
    {
        world.Device.TouchDown(0, new(500 - from, 300));
        world.Device.TouchDown(1, new(500 + from, 300));
        world.Step(3);
        for (var i = 1; i <= 20; i++)
        {
            var arm = from + (to - from) * i / 20;
            world.Device.TouchMove(0, new(500 - arm, 300));
            world.Device.TouchMove(1, new(500 + arm, 300));
            world.Step();
        }
        world.Device.TouchUp(0, new(500 - to, 300));
        world.Device.TouchUp(1, new(500 + to, 300));
        world.Step(3);
    }

    private sealed class Dragging : Settings
    {
        public override bool GetCameraDrag() => true;
    }
}
