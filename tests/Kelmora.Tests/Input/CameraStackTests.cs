using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

public sealed class CameraStackTests : IDisposable
{
    private sealed class Stack : CameraManager
    {
        public Rect? Region;

        protected override Rect ComputeVisibleRegion() => Region ?? base.ComputeVisibleRegion();
    }

    private sealed class Once(CameraManager manager) : ICameraModifier
    {
        public int Calls;
        public bool Leaves;

        public void Apply(ref CameraData camera)
        {
            Calls++;
            if (Leaves)
                manager.RemoveModifier(this);
        }
    }

    private static readonly CameraTransition_Simple Second = new() { Duration = 1, EaseIn = false, EaseOut = false };

    private readonly TestWorld _world = new();
    private readonly Stack _stack;

    public CameraStackTests()
    {
        InputState.Device = new InputDevice();
        InputState.Device.Resize(1600, 900);
        CameraManager.DisableCamerasRef = 0;
        var thing = new SceneObject("Stack");
        _stack = thing.Add<Stack>();
        _stack.MainCamera = new SceneObject("Main", thing).Add<Camera>();
        _world.Scene.Add(thing);
    }

    private float X => _stack.MainCamera.Transform.Position.X;

    public void Dispose()
    {
        CameraManager.DisableCamerasRef = 0;
        _world.Dispose();
        InputState.Device = new InputDevice();
    }

    private static FixedCamera At(float x) => new(CameraData.None with { Position = new(x, 0, 0), CullingMask = -1 });

    [Fact]
    public void Views_come_and_go_by_their_transitions()
    {
        _world.Log.Expect("Unable to find camera");
        var (a, b) = (At(0), At(10));
        _stack.PushCamera(a, CameraTransition_Instant.Default);
        _world.Step();
        Assert.Equal(0, X);

        _stack.PushCamera(b, Second);
        _world.Run(0.5);
        Assert.Equal(5, X, 0.2f);
        _world.Run(0.6);
        Assert.Equal(10, X);

        _stack.PopCamera(b, Second);
        _world.Run(0.5);
        Assert.Equal(5, X, 0.2f);
        _world.Run(0.6);
        Assert.Equal(0, X);

        _stack.PopCamera(b);
        Assert.Contains(_world.Log.Lines, line => line.Text.Contains("Unable to find camera"));
    }

    [Fact]
    public void A_view_flies_evenly_also_after_three_days()
    {
        Clock.Restart(_world.Time, now: TimeSpan.FromDays(3).TotalSeconds);
        _stack.PushCamera(At(0), CameraTransition_Instant.Default);
        _world.Step();
        _stack.PushCamera(At(60), Second);
        for (var frame = 1; frame < 60; frame++)
        {
            _world.Step();
            Assert.Equal(frame, X, 0.01f);
        }
    }

    [Fact]
    public void A_view_that_was_removed_below_the_top_is_never_shown_again()
    {
        var (a, b, c) = (At(0), At(10), At(20));
        foreach (var view in new[] { a, b, c })
        {
            _stack.PushCamera(view, CameraTransition_Instant.Default);
            _world.Step();
        }
        _stack.PopCamera(b, Second);
        _world.Run(0.5);
        Assert.Equal(20, X);
        _stack.PopCamera(c, Second);
        _world.Run(2.5);
        Assert.Equal(0, X);
    }

    [Fact]
    public void A_view_whose_camera_is_gone_does_not_pull_the_picture_to_the_origin()
    {
        var camera = _world.Add<Camera>();
        camera.Transform.Position = new(10, 0, 0);
        _stack.PushCamera(At(20), CameraTransition_Instant.Default);
        _world.Step();
        CameraManager.PushCamera(camera, Second);
        Assert.False(camera.Enabled);
        _world.Run(1.5);
        Assert.Equal(10, X);

        camera.SceneObject.Destroy();
        _world.Run(0.2);
        Assert.Equal(10, X);
        _stack.PopCamera(camera, Second);
        _world.Run(0.5);
        Assert.Equal(20, X);
    }

    [Fact]
    public void A_frozen_view_outlives_its_camera_and_ends_when_that_is_popped()
    {
        var camera = _world.Add<Camera>();
        camera.Transform.Position = new(10, 0, 0);
        _stack.PushCamera(At(0), CameraTransition_Instant.Default);
        CameraManager.PushCamera(camera, CameraTransition_Instant.Default);
        _world.Step();

        _stack.ImmortalizeCamera(camera);
        camera.SceneObject.Destroy();
        _world.Step(2);
        Assert.Equal(10, X);

        _stack.PopCamera(camera, Second);
        _world.Run(0.5);
        Assert.Equal(5, X, 0.2f);
        _world.Run(0.6);
        Assert.Equal(0, X);
        Assert.Empty(_world.Log.Errors);
    }

    [Fact]
    public void A_modifier_that_removes_itself_does_not_make_the_next_one_miss_its_call()
    {
        _stack.PushCamera(At(0));
        var (first, second) = (new Once(_stack) { Leaves = true }, new Once(_stack));
        _stack.AddModifier(first);
        _stack.AddModifier(second);
        _world.Step(2);
        Assert.Equal((1, 2), (first.Calls, second.Calls));
    }

    [Theory]
    [InlineData(0, 300, 1600, 600)]
    [InlineData(500, 0, 1100, 900)]
    [InlineData(200, 100, 700, 500)]
    public void A_region_shows_the_same_picture_as_that_part_of_the_full_screen(float x, float y, float width, float height)
    {
        _stack.PushCamera(At(0), CameraTransition_Instant.Default);
        _world.Step();
        var point = new Vector3(1.5f, -0.7f, 9);
        var full = _stack.MainCamera.WorldToScreen(point);

        _stack.Region = new Rect(x, y, width, height);
        _world.Step();
        Assert.Equal(_stack.Region, _stack.MainCamera.PixelRect);
        var part = _stack.MainCamera.WorldToScreen(point);
        Assert.Equal(full.X, part.X, 0.01f);
        Assert.Equal(full.Y, part.Y, 0.01f);

        _stack.Region = null;
        _world.Step();
        Assert.Equal(full.X, _stack.MainCamera.WorldToScreen(point).X, 0.01f);
    }

    [Fact]
    public void The_land_is_not_drawn_behind_a_full_cover_or_while_cameras_are_off()
    {
        _stack.PushCamera(At(0), CameraTransition_Instant.Default);
        _stack.Region = default(Rect);
        _world.Step();
        Assert.Equal(0, _stack.MainCamera.CullingMask);
        Assert.Same(_stack.MainCamera, _stack.GetCameraByLayer(0));
        _stack.Region = null;
        _world.Step();
        Assert.Equal(-1, _stack.MainCamera.CullingMask);

        CameraManager.DisableCamerasRef++;
        _world.Step();
        Assert.False(_stack.MainCamera.Enabled);
    }

    [Fact]
    public void The_last_view_comes_back_from_behind_a_cover_although_its_camera_is_gone()
    {
        _stack.ClearCamera = _world.Add<Camera>();
        var camera = _world.Add<Camera>();
        camera.FieldOfView = 40;
        CameraManager.PushCamera(camera, CameraTransition_Instant.Default);
        _world.Step();
        _stack.Region = default(Rect);
        camera.SceneObject.Destroy();
        _world.Step(2);
        _stack.Region = null;
        _world.Step();
        Assert.Equal((-1, 40, 40), (_stack.MainCamera.CullingMask, _stack.MainCamera.FieldOfView, _stack.ClearCamera.FieldOfView));
    }

    [Fact]
    public void The_main_camera_keeps_the_width_of_a_view_that_names_its_least_proportion()
    {
        InputState.Device.Resize(450, 900);
        var eye = new SceneObject("Eye").Add<Camera>();
        eye.LeastAspect = 1.5f;
        CameraManager.PushCamera(eye, CameraTransition_Instant.Default);
        _world.Step(2);
        var corner = eye.ViewportToWorld(new(1, 1, 10));
        Assert.InRange(Vector3.Distance(corner, _stack.MainCamera.ViewportToWorld(new(1, 1, 10))), 0, 0.001f);
    }

    [Fact]
    public void Fields_of_view_blend_by_the_size_of_the_picture_and_not_by_their_angle()
    {
        CameraManager.InterpolateCameras(out var half, CameraData.None with { FOV = 30, CullingMask = 1 },
            CameraData.None with { FOV = 90, CullingMask = 2 }, 0.5f);
        Assert.Equal(45, half.FOV, 0.001f);
        Assert.Equal(2, half.CullingMask);
    }

    [Fact]
    public void A_focal_point_stays_in_its_place_on_the_screen()
    {
        var focus = new Vector3(3, 1, 20);
        var from = CameraData.None with { Position = new(-5, 8, 0), Rotation = Turn.Euler(25, 20, 0) };
        var to = CameraData.None with { Position = new(12, 3, 6), Rotation = Turn.Euler(5, -30, 0) };
        var start = from.WorldToViewport(focus, 1);
        var end = to.WorldToViewport(focus, 1);
        for (var i = 0; i <= 10; i++)
        {
            CameraManager.InterpolateCameras(out var between, new CameraFocal(from, from.WorldToLocal(focus), 1),
                new CameraFocal(to, to.WorldToLocal(focus), 1), 1, i / 10f);
            var seen = between.WorldToViewport(focus, 1);
            Assert.InRange(seen.X, MathF.Min(start.X, end.X) - 0.06f, MathF.Max(start.X, end.X) + 0.06f);
            Assert.InRange(seen.Y, MathF.Min(start.Y, end.Y) - 0.06f, MathF.Max(start.Y, end.Y) + 0.06f);
        }
    }
}
