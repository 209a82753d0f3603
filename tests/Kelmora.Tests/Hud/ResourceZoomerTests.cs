using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Hud;

/// <summary>The icons of new income fly to its counter, which rises as they arrive.</summary>
public sealed class ResourceZoomerTests
{
    [Theory]
    [InlineData(2.7, 2)]
    [InlineData(3, 3)]
    [InlineData(4, 3)]
    [InlineData(10, 5)]
    [InlineData(1_000_000, 16)]
    public void The_more_is_earned_the_more_icons_fly(double amount, int count) =>
        Assert.Equal(count, new ResourceZoomer.Instance(new ResourceSet(null, amount)).Count);

    [Theory]
    [InlineData(0.2f, 1, 0.84f)]
    [InlineData(-0.2f, 0.8f, 0.96f)]
    public void The_icons_arrive_one_after_the_other(float fade, float first, float last)
    {
        var burst = new ResourceZoomer.Instance { Count = 5, Duration = 1, DestTimeFade = fade };
        Assert.Equal(first, ResourceZoomer.GetTimings(burst, 0).EndTime, 0.001f);
        Assert.Equal(last, ResourceZoomer.GetTimings(burst, 4).EndTime, 0.001f);
    }

    [Fact]
    public void The_counter_rises_while_the_icons_reach_it()
    {
        using var game = new AuthoredGame();
        game.Start();
        var play = AuthoredGame.Play;
        var zoomer = play.World!.Effects!.ResourceZoomer!;
        var purse = play.GetResource(play.StandardResource)!;
        var before = purse.GetDisplayAmount();
        play.Deliver(new(play.StandardResource, 100));
        play.DisplayDeliver(new(play.StandardResource, 100), play.World.Squad!.Soldiers[0].Transform, 0.2f);
        game.Run(0.9);
        Assert.Equal((before, 7), (purse.GetDisplayAmount(), zoomer.GetCount(play.StandardResource!)));
        var icon = Scenes.FindObject("Flying")!.Get<Image>()!;
        Assert.NotNull(icon.Sprite);

        game.Run(0.25);
        var counter = ResourceZoomer.GetResourceDisplay(UIPlay.Instance!, play.StandardResource)!.Transform.Position;
        Assert.True(Vector3.Distance(icon.Transform.Position, counter) < 120, $"{icon.Transform.Position} {counter}");
        game.Run(0.2);
        Assert.Equal((before + 100, 0), (purse.GetDisplayAmount(), zoomer.GetCount(play.StandardResource!)));
        Assert.False(icon.IsAlive() || zoomer.Enabled);
        Assert.Empty(game.Log.Errors);
    }
}
