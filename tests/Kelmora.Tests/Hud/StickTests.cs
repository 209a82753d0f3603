using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Tests.Input;

namespace Kelmora.Tests.Hud;

public class StickTests
{
    [Theory]
    [InlineData(200, 200, 0, 0)]
    [InlineData(250, 200, 0.5f, 0)]
    [InlineData(200, 100, 0, -1)]
    [InlineData(600, 600, 0.7071f, 0.7071f)]
    public void The_stick_points_to_where_it_is_pulled_and_no_further_than_its_edge(float x, float y, float right, float up)
    {
        using var world = new HandsWorld();
        var stick = MakeStick(world);
        world.Device.TouchDown(7, new(200, 200));
        world.Step();
        world.Device.TouchMove(7, new(x, y));
        world.Step();
        Assert.Equal((right, up), (stick.Value.X, stick.Value.Y), Near);
        world.Device.TouchUp(7, new(x, y));
        world.Step();
        Assert.Equal(default, stick.Value);
    }

    [Theory]
    [InlineData(3, 205, true)]
    [InlineData(12, 205, false)]
    [InlineData(3, 280, false)]
    public void A_touch_that_is_short_and_hardly_moves_is_a_tap(int frames, float x, bool isTap)
    {
        using var world = new HandsWorld();
        var stick = MakeStick(world);
        var taps = 0;
        stick.OnTap += () => taps++;
        world.Device.TouchDown(7, new(200, 200));
        world.Step();
        world.Device.TouchMove(7, new(x, 200));
        world.Step(frames);
        world.Device.TouchUp(7, new(x, 200));
        world.Step();
        Assert.Equal(isTap ? 1 : 0, taps);
    }

    [Fact]
    public void Two_taps_put_the_stick_for_walking_away_and_it_can_be_brought_back()
    {
        using var world = new HandsWorld();
        var sticks = world.Root.AddRect("sticks")
            .Add(new UITwinStick { JoystickMove = MakeStick(world), ToggleButton = world.Root.AddRect("back").Add<Button>() });
        sticks.ToggleEnabled();
        Wait();
        Assert.Equal((true, false), Shown());
        Tap();
        world.Step(5);
        Tap();
        Assert.Equal((true, true), Shown());
        Wait();
        Assert.Equal((false, true), Shown());
        sticks.ToggleEnabled();
        Assert.Equal((true, false), Shown());

        (bool, bool) Shown() => (sticks.JoystickMove!.SceneObject.Active, sticks.ToggleButton!.SceneObject.Active);

        // The game updates the sticks only while they fade.
        void Wait()
        {
            world.Run(1);
            ((IUpdatable)sticks).OnUpdate();
        }

        void Tap()
        {
            world.Device.TouchDown(7, new(200, 200));
            world.Step();
            world.Device.TouchUp(7, new(200, 200));
            world.Step();
        }
    }

    private static UIJoystick MakeStick(HandsWorld world)
    {
        var ground = world.Root.AddRect<Image>("stick");
        var scale = world.Root.Get<Canvas>()!.ScaleFactor;
        ground.RectTransform.At(Vector2.Zero, new Vector2(100) / scale, new Vector2(200) / scale);
        return ground.SceneObject.Add<UIJoystick>();
    }

    private static bool Near((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) < 0.01f && MathF.Abs(a.Y - b.Y) < 0.01f;
}
