using System.Threading;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Tests.Game;

public sealed class SplashTests
{
    [Fact]
    public void A_preloader_goes_before_the_game_and_a_game_that_is_missing_is_told_of()
    {
        using var world = new TestWorld();
        var opened = new List<string>();
        Text output = null!;
        Scenes.Register("splash", 0, scene =>
        {
            var root = RectObjects.NewRect("Splash");
            output = root.AddRect<Text>("Output");
            root.Add(new SplashScreen
            {
                Preloader = new SceneReference("preloader"), GameScene = new SceneReference("game"),
                Group = root.Add<CanvasGroup>(), LogoItems = [output.Transform], LoadOutput = output,
            });
            scene.Add(root);
        });
        Scenes.Register("preloader", 1, scene =>
        {
            opened.Add("preloader");
            scene.Add(new SceneObject("Preloader").Add<SplashPreload>().SceneObject);
        });
        Scenes.Register("game", 2, _ => opened.Add("game"));
        Texts.Add("SceneDirectory", "splash:0\npreloader:1\ngame:2\n");
        SceneDirectory.Clear();

        Scenes.ReplaceAll(0);
        world.Run(2);

        Assert.Equal(["preloader", "game"], opened);
        Assert.Equal("The game could not be loaded.", output.Value);
        Assert.Single(world.Log.Errors);
        Scenes.Clear();
        Assert.Equal(0, CameraManager.DisableCamerasRef);
    }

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

        // As the menu has it, which may be opened by now.
        using var rest = AuthoredGame.Play.TimeScale!.BeginTimeModifier(0, float.MaxValue, 0, 0);
        game.Run(0.15);
        Assert.InRange(group.Alpha, 0.01f, 0.99f);
        game.Run(1);
        Assert.False(SplashScreen.Instance.IsAlive());
        Assert.Null(Scenes.Find(Kelmora.Content.AuthoredWorld.FirstScene));
    }
}
