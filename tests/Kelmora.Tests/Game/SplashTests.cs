using System.Threading;
using Kelmora.Input;

namespace Kelmora.Tests.Game;

public sealed class SplashTests
{
    [Fact]
    public void The_splash_hides_the_building_of_the_game_and_fades_away()
    {
        using var game = new AuthoredGame();
        var priority = Scenes.Priority;
        var told = new List<string>();
        game.Start(() =>
        {
            if (SplashScreen.Instance is { IsLive: true } splash)
                told.Add(splash.LoadOutput!.Value);
            return AuthoredGame.IsPlaying;
        });
        game.RunUntil(() =>
        {
            // The game's cameras are off for exactly as long as the splash hides them.
            var splash = SplashScreen.Instance!;
            Assert.Equal(splash.HasTransitioned ? 0 : 1, CameraManager.DisableCamerasRef);
            // The pictures of the land are made on other threads, in real time.
            Thread.Sleep(1);
            return splash.HasTransitioned;
        }, atMost: 300);
        var group = SplashScreen.Instance!.Group;
        Assert.Equal("Starting", SplashScreen.Instance.LoadOutput!.Value);
        Assert.Contains("Loading", told);
        Assert.Equal(priority, Scenes.Priority);
        Assert.Equal(60, Clock.TargetFrameRate);

        game.Run(0.15);
        Assert.InRange(group.Alpha, 0.01f, 0.99f);
        game.Run(1);
        Assert.False(SplashScreen.Instance.IsAlive());
        Assert.Null(Scenes.Find(Kelmora.Content.AuthoredWorld.FirstScene));
    }
}
