using System.IO;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Persistence;
using Kelmora.Store;
using Kelmora.Units;
using Task = Kelmora.Units.Task;

namespace Kelmora.Tests.Game;

public sealed class GameTests
{
    private sealed class Witness : SystemBase
    {
        public readonly List<WorldTime> Steps = [];

        protected override void OnUpdate(in WorldTime time) => Steps.Add(time);
    }

    private sealed class Broken : SystemBase
    {
        protected override void OnUpdate(in WorldTime time) => throw new InvalidOperationException("expected");
    }

    private sealed class Walk(Vector3 goal) : Task, ITaskLocation
    {
        public Vector3 Location => goal;
        public bool EnableCameraOffset => true;
    }

    private static Witness WatchWorld(GameWorld game)
    {
        Witness? witness = null;
        game.Extend = world => witness = new SceneObject("Witness", world.SceneObject).Add<Witness>();
        game.Start();
        return witness!;
    }

    [Fact]
    public void A_first_start_begins_afresh_and_the_next_remembers()
    {
        using var game = new GameWorld();
        game.Start();
        Assert.Equal(500, game.Coins.Amount);

        game.Play.Deliver(new ResourceSet(game.Play.StandardResource, 250));
        game.Game.SaveGame();
        var channel = game.Play.SaveChannel;
        game.Start();

        Assert.Equal(750, game.Coins.Amount);
        Assert.Equal(channel, game.Play.SaveChannel);
        Assert.Equal(6, channel!.Length);
    }

    [Fact]
    public void Ten_minutes_are_lived_through_once_and_saved_on_the_way()
    {
        using var game = new GameWorld();
        var witness = WatchWorld(game);
        var start = game.Play.CurrentTime;
        witness.Steps.Clear();

        game.Run(600, framesPerSecond: 15);

        Assert.Equal(600, (game.Play.CurrentTime - start).TotalSeconds, 0.01);
        Assert.Equal(600, witness.Steps.Sum(step => step.Delta.TotalSeconds), 0.01);
        Assert.All(witness.Steps, step => Assert.False(step.IsBackground));
        Assert.True(PersistenceAdapterPP.GetSaveExists("P_Save"));
        Assert.Equal(600, game.World.ChallengeSystem!.Statistics.ActiveGameTime.TotalSeconds, 1);
    }

    [Theory]
    [InlineData(8 * 3600, true)]
    [InlineData(60, false)]
    public void An_absence_is_one_step(double seconds, bool isBackground)
    {
        using var game = new GameWorld();
        var witness = WatchWorld(game);
        witness.Steps.Clear();

        game.Time.Advance(seconds);
        game.Step();

        var step = Assert.Single(witness.Steps);
        Assert.Equal(isBackground, step.IsBackground);
        Assert.Equal(seconds, step.Delta.TotalSeconds, 1);
    }

    [Fact]
    public void The_time_between_two_runs_is_a_background_step()
    {
        using var game = new GameWorld();
        game.Start();
        game.Game.SaveGame();
        game.Time.Advance(30);

        var witness = WatchWorld(game);
        Assert.True(witness.Steps[0].IsBackground);
        Assert.Equal(30, witness.Steps[0].Delta.TotalSeconds, 1.1);
    }

    [Fact]
    public void A_clock_set_back_is_followed_without_a_step()
    {
        using var game = new GameWorld();
        var witness = WatchWorld(game);
        witness.Steps.Clear();

        game.Time.UtcNow = game.Time.UtcNow.AddHours(-1);
        game.Step();
        Assert.Empty(witness.Steps);
        game.Step();
        Assert.Equal(1 / 60d, Assert.Single(witness.Steps).Delta.TotalSeconds, 0.001);
    }

    [Fact]
    public void A_listener_that_throws_does_not_keep_the_next_one_from_hearing_of_the_start()
    {
        using var game = new GameWorld();
        game.Log.Expect("expected");
        var told = false;
        game.Extend = world =>
        {
            world.RegisterOnInitialise((_, _) => throw new InvalidOperationException("expected"), true);
            world.RegisterOnInitialise((_, _) => told = true, true);
        };
        game.Start();
        Assert.True(told);
    }

    [Theory]
    [InlineData(3600, 3600)]
    [InlineData(100, 10)]
    public void An_absence_passes_in_real_time_however_slowly_the_game_runs(double seconds, double lived)
    {
        using var game = new GameWorld();
        game.Start();
        Clock.TimeScale = 0.1f;
        game.Time.Advance(seconds);
        game.Step();
        Assert.Equal(lived, game.World.WorldTime.Delta.TotalSeconds, 0.1);
    }

    [Fact]
    public void A_broken_system_stops_neither_the_others_nor_the_clock()
    {
        using var game = new GameWorld();
        game.Log.Expect("expected");
        Witness? witness = null;
        game.Extend = world =>
        {
            new SceneObject("Broken", world.SceneObject).Add<Broken>();
            witness = new SceneObject("Witness", world.SceneObject).Add<Witness>();
        };
        game.Start();
        witness!.Steps.Clear();

        game.Run(1);

        Assert.Equal(60, witness.Steps.Count);
        Assert.Equal(1, witness.Steps.Sum(step => step.Delta.TotalSeconds), 0.001);
    }

    [Fact]
    public void The_camera_looks_ahead_to_the_heros_goal()
    {
        using var game = new GameWorld();
        ESoldier hero = null!;
        game.Extend = world =>
        {
            world.Soldier = hero = new SceneObject("Hero", world.SceneObject).Add<ESoldier>();
            hero.Transform.Position = new(20, 0, 30);
            var view = new SceneObject("View", world.SceneObject);
            view.Transform.Position = new(0, 45, 0);
            view.Transform.Rotation = Turn.Euler(55, 0, 0);
            Kelmora.Game.Instance!.Play.Camera = (CameraGame)view.Add(new CameraGame { Camera = view.Add<Camera>() });
        };
        game.Start();
        game.Step();
        Expect.Less(Vector3.Distance(hero.Position, Seen()), 2);

        // The goal is 10 metres away, and the camera looks a third of the way ahead.
        hero.SetTask(new Walk(new(30, 0, 30)));
        game.Play.UpdateCameraFollow(hero);
        game.Run(6);
        Assert.Equal(20 + 10 / 3f, Seen().X, 0.2f);

        Vector3 Seen() => game.Play.Camera!.Camera.ViewportRay(new(0.5f)).ProjectTo(Vector3.UnitY, 0);
    }

    [Fact]
    public void A_game_that_does_not_start_does_not_change_the_save()
    {
        using var game = new GameWorld();
        game.Start();
        game.Game.SaveGame();
        var record = Preferences.GetString("P_Save");

        game.Extend = _ => game.Play.World = null;
        Scenes.ReplaceAll(0);
        game.Run(310, framesPerSecond: 15);
        FrameLoop.TellQuit();

        Assert.Equal(record, Preferences.GetString("P_Save"));
        Assert.NotEmpty(game.Log.Errors);
    }

    [Fact]
    public void When_a_save_cannot_be_written_the_last_one_stays()
    {
        using var game = new GameWorld();
        game.Log.Expect("IOException");
        game.Log.Expect("could not be saved");
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            Preferences.Open(folder.FullName);
            game.Start();
            game.Game.SaveGame();
            game.Play.Deliver(new ResourceSet(game.Play.StandardResource, 1));
            Preferences.Finish();
            folder.Delete(recursive: true);
            File.WriteAllText(folder.FullName, "in the way");

            Assert.False(game.Finish(game.Game.SaveLoader.SaveGame(game.Game, true, false).AsTask()));
            Assert.Contains("Coins", PersistenceAdapterPP.Instance.TryGetMeta("P_Save").Summary);
            Assert.Equal(501, game.Coins.Amount);

            File.Delete(folder.FullName);
            folder.Create();
            Assert.True(game.Finish(game.Game.SaveLoader.SaveGame(game.Game, true, false).AsTask()));
        }
        finally
        {
            Preferences.Open(null);
            if (File.Exists(folder.FullName))
                File.Delete(folder.FullName);
            else
                folder.Delete(recursive: true);
        }
    }
}
