using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Rendering;
using Kelmora.Tests.Bases;

namespace Kelmora.Tests.Rendering;

public class PreviewTests
{
    [Theory]
    [InlineData(2, false, false, 0)]
    [InlineData(3, false, false, 1)]
    [InlineData(3, true, false, 2)]
    [InlineData(3, true, true, 0)]
    [InlineData(4, false, false, 1)]
    [InlineData(4, true, false, 2)]
    public void A_portrait_is_drawn_less_often_at_low_quality_and_while_the_player_is_idle(int quality, bool isEarlyIdling, bool isLateIdling, int interval) =>
        Assert.Equal(interval, PreviewRenderer.GetInterval(quality, quality, isEarlyIdling, isLateIdling));

    [Fact]
    public void The_places_of_the_procession_depend_only_on_the_clock()
    {
        using var world = new TestWorld();
        var bundle = new AnimationBundle
        {
            Animations =
            [
                new() { Name = "Emerge", Duration = 1, Frames = [0, 1], WrapMode = WrapMode.ClampForever },
                new() { Name = "Walk", Duration = 1, Frames = [2, 3], WrapMode = WrapMode.Loop },
                new() { Name = "Death", Duration = 1, Frames = [4, 5], WrapMode = WrapMode.ClampForever },
            ],
        };
        var thing = RectObjects.NewRect("procession");
        var zombies = thing.Add<UIZombies>();
        world.Scene.Add(thing);

        // One sleeper has just risen, and the one before is about to sink.
        zombies.Arrange(5, bundle, 10);
        Assert.Equal(2, zombies.Shown.Length);
        zombies.Arrange(6.1, bundle, 10);
        Assert.Equal(1, zombies.Shown.Length);
        Assert.Equal(new Vector4(0.15f, 0.26f, 0.5f, 0), zombies.Shown[0], (a, b) => Vector4.Distance(a, b) < 1e-4f);
        zombies.Arrange(8.95, bundle, 10);
        Assert.Equal(0, zombies.Shown[0].Z);
        Assert.Equal(UIZombies.SpotOf(7), UIZombies.SpotOf(7 + 1024));
        Assert.InRange(UIZombies.SpotOf(7), 0, 1);
    }
    [Fact]
    public void Only_one_turret_at_a_time_stands_before_the_camera()
    {
        const int PreviewLayer = 9;
        using var world = new BaseWorld(BaseSegment.Modes.Activated).Start();
        var stage = new SceneObject("stage", world.Play.SceneObject);
        var pictures = stage.Add<TurretIconRenderer>();
        pictures.Pivot = new SceneObject("pivot", stage) { Layer = PreviewLayer }.Transform;
        world.Cannon.Type!.DisplayScale = 0.5f;

        pictures.SetTemplate(world.Gun);
        pictures.SetTemplate(world.Cannon);
        world.Game.Run(0.5);
        var shown = Assert.Single<Transform>(pictures.Pivot);
        Assert.Equal(PreviewLayer, shown.SceneObject.Layer);
        Assert.Equal(new Vector3(0.5f), shown.LocalScale);

        pictures.SetTemplate(null);
        world.Game.Run(0.1);
        Assert.Empty(pictures.Pivot);
    }
}
