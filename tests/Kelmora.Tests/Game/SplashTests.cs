using System.Threading;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Tests.Game;

public sealed class SplashTests
{
    [Fact]
    public void A_preloader_is_opened_before_the_game_and_a_missing_game_is_reported()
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
    public void The_splash_stays_until_the_game_is_built_and_then_fades_away()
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

        // The player may have opened the menu by now, which stops the world.
        using var rest = AuthoredGame.Play.TimeScale!.BeginTimeModifier(0, float.MaxValue, 0, 0);
        game.Run(0.15);
        Assert.InRange(group.Alpha, 0.01f, 0.99f);
        game.Run(1);
        Assert.False(SplashScreen.Instance.IsAlive());
        Assert.Null(Scenes.Find(Kelmora.Content.AuthoredWorld.FirstScene));
    }

    /// <summary>The film would run on behind the message.</summary>
    [Fact]
    public void A_slow_machine_is_reported_once_the_first_film_is_over()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.AwaitView();
        var (hud, quality) = (UIPlay.Instance!, AuthoredGame.Game.QualityManager!);
        game.RunUntil(() => !SplashScreen.Instance.IsAlive());
        quality.Enabled = true;
        quality.BeginMeasuring();
        for (var i = 0; i < 100; i++)
        {
            game.Time.Advance(0.06);
            FrameLoop.Run();
        }
        Assert.Equal((0, UIPlay.ViewModes.Cinematic, false), (quality.CurrentQuality, hud.ViewMode, AuthoredGame.IsShown("DLG_Message")));
        game.RunUntil(() => hud.ViewMode != UIPlay.ViewModes.Cinematic, atMost: 30);
        game.Run(1);
        Assert.Contains("Low Quality", AuthoredGame.Read("DLG_Message"));
        Assert.True(AuthoredGame.IsShown("DLG_Message"));
    }
}
