using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Rendering;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Rendering;

public sealed class CinematicTests : IDisposable
{
    private readonly GameWorld _game = new();
    private CinematicManagerKv _manager = null!;
    private CinematicBase _first = null!, _second = null!;
    private ColourOverlays _curtain = null!;

    public CinematicTests()
    {
        _game.Extend = world =>
        {
            var black = RectObjects.NewRect("Curtain");
            black.Add<Image>().Color = Color.Black.WithAlpha(0);
            black.Transform.SetParent(world.SceneObject.Transform);
            _curtain = black.Add<ColourOverlays>();
            _manager =
                (CinematicManagerKv)new SceneObject("Cinematics", world.SceneObject) { Active = false }.Add(new CinematicManagerKv { Overlay = _curtain });
            (_first, _second) = (Make(world, TimelineEnd.Hold), Make(world, TimelineEnd.None));
        };
        _game.Start();
        _game.Run(1.5);
    }

    private float Darkness => _curtain.SceneObject.Active ? _curtain.Get<Image>()!.Color.A : 0;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_view_changes_behind_black()
    {
        _manager.BeginCinematic(_first);
        _game.Run(0.25);
        Assert.Equal((null, true), (_manager.ActiveCinematic, _manager.IsTransitioning));
        Assert.Equal(0.5f, Darkness, 0.1f);
        _game.Run(0.4);
        Assert.Equal((_first, true, 1), (_manager.ActiveCinematic, _first.IsLive, Darkness));
        _game.Run(2);
        Assert.Equal((_first, 0), (_manager.ActiveCinematic, Darkness));

        // This scene lasts until it is ended; the next one ends by itself.
        _game.Run(5);
        _manager.BeginCinematic(_second);
        _game.Run(1);
        Assert.Equal((_second, false), (_manager.ActiveCinematic, _first.IsLive));
        _game.Run(5);
        Assert.Equal((null, false, 0), (_manager.ActiveCinematic, _manager.IsLive, Darkness));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.4)]
    public void Ending_a_scene_before_it_is_seen_brings_the_light_back(double after)
    {
        _manager.BeginCinematic(_first);
        _game.Run(after);
        _manager.EndCinematic();
        _game.Run(3);
        Assert.Equal((null, 0, false), (_manager.ActiveCinematic, Darkness, _first.IsLive));
    }

    [Fact]
    public void A_scene_that_ends_while_the_next_one_comes_does_not_end_that()
    {
        _manager.BeginCinematic(_second);
        _game.Run(2.2);
        Assert.Same(_second, _manager.ActiveCinematic);
        _manager.BeginCinematic(_first);
        _game.Run(0.45);
        Assert.True(_second.GetIsComplete());
        _game.Run(2);
        Assert.Same(_first, _manager.ActiveCinematic);
    }

    private static CinematicBase Make(World world, TimelineEnd end)
    {
        var scene = new SceneObject("Scene", world.SceneObject) { Active = false };
        var director = scene.Add<Timeline>();
        director.EndMode = end;
        director.Add(new SceneObject("Prop", scene), 0, 2);
        return (CinematicBase)scene.Add(new CinematicBase { Director = director });
    }
}
