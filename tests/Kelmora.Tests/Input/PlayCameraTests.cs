/*
 * Tests how CameraGame coasts, follows a target and shakes, in a bare scene that TestWorld steps.
 * The constructor hangs the camera 45 units up and tilts it down by 55 degrees, and Seen gives the
 * point at height 0 in the middle of its view, which is compared with the target's position. The
 * input device is shared through the static InputState, so the constructor installs one of a known
 * size and Dispose puts a fresh one in its place.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

public sealed class PlayCameraTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly CameraGame _camera;

    public PlayCameraTests()
    {
        InputState.Device = new InputDevice();
        InputState.Device.Resize(1600, 900);
        var thing = new SceneObject("View");
        thing.Transform.Position = new(0, 45, 0);
        thing.Transform.Rotation = Turn.Euler(55, 0, 0);
        _camera = (CameraGame)thing.Add(new CameraGame { Camera = thing.Add<Camera>() });
        _world.Scene.Add(thing);
        _world.Step();
    }

    private Vector3 Seen => _camera.Camera.ViewportRay(new(0.5f)).ProjectTo(Vector3.UnitY, 0);

    public void Dispose()
    {
        _world.Dispose();
        InputState.Device = new InputDevice();
    }

    [Theory]
    [InlineData(15)]
    [InlineData(60)]
    public void A_flick_goes_on_for_a_while_and_as_far_at_any_frame_rate(int framesPerSecond)
    {
        // The push lasts one second at either rate: 15 calls or 60, each with the same momentum.
        for (var i = 0; i < framesPerSecond; i++)
        {
            _camera.UpdateCameraMomentum(new(60, 0));
            _world.Step(frameTime: 1d / framesPerSecond);
        }
        var start = _camera.Transform.Position.X;
        _world.Run(1, framesPerSecond);
        var coast = _camera.Transform.Position.X - start;
        Assert.InRange(coast, 5, 15);
        _world.Run(1, framesPerSecond);
        // The coast is over within the first second, so the next one adds nothing.
        Assert.Equal(start + coast, _camera.Transform.Position.X, 0.001f);
    }

    [Fact]
    public void The_view_eases_onto_its_target_and_rests_after_the_player_moved_it()
    {
        var target = _world.Scene.Add("Hero").Transform;
        target.Position = new(30, 0, 20);
        _camera.SetFollowTarget(target, default, default, autoCancel: false);
        _camera.CentreOnPoint();
        Expect.Less(Vector3.Distance(Seen, target.Position), 0.01f);

        target.Position = new(35, 0, 20);
        _world.Run(5);
        Expect.Less(Vector3.Distance(Seen, target.Position), 0.1f);

        _camera.TemporarilyDisableFollow();
        target.Position = new(50, 0, 20);
        // The view rests near X = 35. Staying below 36 for 2.9 seconds shows the pause, and the 8
        // seconds after it leave time to resume and arrive.
        _world.Run(2.9);
        Expect.Less(Seen.X, 36);
        _world.Run(8);
        Expect.Less(Vector3.Distance(Seen, target.Position), 0.1f);
    }

    [Fact]
    public void The_view_stops_following_a_target_that_leaves_its_middle_if_asked_to()
    {
        var target = _world.Scene.Add("Hero").Transform;
        _camera.SetFollowTarget(target, default, default, autoCancel: true);
        _camera.CentreOnPoint();
        _camera.CancelFollowIfNecessary();
        Assert.Same(target, _camera.GetFollowTarget());
        target.Position = new(40, 0, 0);
        // No step runs in between, so the camera cannot catch up and the target is 40 units from
        // the middle.
        _camera.CancelFollowIfNecessary();
        Assert.Null(_camera.GetFollowTarget());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100_000)]
    public void Shakes_leave_the_camera_where_it_was(double secondsPlayed)
    {
        // At 100,000 seconds neighbouring float values are 0.0078 apart, about half a frame at 60
        // a second, so a time kept as a float would be coarse there.
        Clock.Restart(_world.Time, secondsPlayed);
        _camera.CameraShake = _world.Add<CameraShake>();
        var place = _camera.Transform.Position;
        _camera.CameraShake.Shake(0.5f, 0.4f, new(0, 1, 0));
        _camera.CameraShake.CreateShake(CameraShake.ShakeConfiguration.Default, delay: 0.2f);
        var moved = 0f;
        for (var i = 0; i < 60; i++)
        {
            _world.Step();
            moved = MathF.Max(moved, Vector3.Distance(place, _camera.Transform.Position));
        }
        // The camera must have moved, or its return would prove nothing.
        Expect.More(moved, 0.3f);
        Expect.Less(Vector3.Distance(place, _camera.Transform.Position), 0.0001f);
        Assert.Empty(_camera.CameraShake.Shakes);
    }
}
