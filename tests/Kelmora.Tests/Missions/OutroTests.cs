using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.Store;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

public sealed class OutroTests
{
    // Times of day, in degrees of the day's clock.
    private const float LastDark = 80;
    private const float Dawn = 92;

    /// <summary>
    /// Whether the film runs to its end or the back key ends it, the player is back in the land in the morning, and nothing of
    /// the story is left switched.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_film_shows_the_ferry_and_returns_the_player_to_the_land(bool isCutShort)
    {
        using var game = new AuthoredGame();
        game.Start();
        var (play, hud) = (AuthoredGame.Play, AuthoredGame.Game.PlayUI!);
        play.World!.MissionSystemV2!.BeginUnload();
        game.Run(4, 20);
        var balloon = play.World.SceneObject.GetBelow<SatelliteManager>()!.CreateInstance(play.Squad!.Position, default);
        var silenced = play.Configuration.DisableMusicRef;
        var view = hud.ViewMode;
        var outro = Scenes.FindObject("Outro")!.Get<OutroCinematic>()!;
        // Runs the line of the last mission's script that starts the film. The script goes on when the film is over.
        var mission = new MissionInstanceV2(play.World.MissionSystemV2, play.World.MissionSystemV2.FindMission("last-lamp")!);
        var film = Array.Find(mission.Mission.Routine.RequireAsset()!.Split('\n'), static line => line.Contains("$Outro"))!;
        var story = new Execution(MissionCompiler.CompileRoutine(film, mission), mission);
        // A soldier begins to speak while the picture still fades.
        hud.DialogueUI!.ResolveObject()!.BeginDialogue(new(null, "Scout", "Something is coming down."));
        story.Update();
        game.Run(0.2, 20);
        Assert.Equal(Busy.Id_Endgame, BusyChannel.Default.CurrentBusyId);
        game.Run(3.8, 20);
        story.Update();
        Assert.False(story.GetIsComplete());
        Assert.False(UIDialogueTemplate.HasActiveTemplates, "Nobody talks over the picture.");
        Assert.Equal((true, UIPlay.ViewModes.Cinematic, silenced + 1), (outro.IsInProgress, hud.ViewMode, play.Configuration.DisableMusicRef));
        Assert.Equal((false, false), (outro.Moored!.IsLive, balloon.IsLive));
        var day = play.World.TimeOfDay!;
        Assert.InRange(day.Time, 0, LastDark);
        if (isCutShort)
            Assert.True(hud.SendBack());
        for (var second = 0; second < outro.Seconds && !isCutShort; second++)
        {
            var before = day.Time;
            Assert.True(IsWholeInView(outro), $"The ferry is cut by the edge of the picture after {second} s.");
            game.Run(1, 20);
            Assert.InRange(day.Time - before, 0, 1);
        }
        game.Run(4, 20);
        Assert.True(outro.Moored!.IsLive, "She lies there before anybody speaks of her.");
        Assert.True(balloon.IsLive);
        story.Update();
        Assert.True(story.GetIsComplete());
        Assert.True(UIDialogueTemplate.HasActiveTemplates, "He is heard afterwards.");
        Assert.NotEqual(Busy.Id_Endgame, BusyChannel.Default.CurrentBusyId);
        Assert.Equal((false, view, silenced), (outro.IsInProgress, hud.ViewMode, play.Configuration.DisableMusicRef));
        Assert.InRange(day.Time, Dawn, Dawn + 5);

        // A game closed during the last words goes on with them and does not show the film again.
        game.Close(TimeSpan.FromMinutes(1));
        game.Start();
        var missions = AuthoredGame.Play.World!.MissionSystemV2!;
        mission = new MissionInstanceV2(missions, missions.FindMission("last-lamp")!);
        new Execution(MissionCompiler.CompileRoutine(film, mission), mission).Update();
        Assert.False(Scenes.FindObject("Outro")!.Get<OutroCinematic>()!.IsInProgress);
        Assert.Empty(game.Log.Errors);
    }

    private static bool IsWholeInView(OutroCinematic outro)
    {
        var hull = outro.Ferry!.SceneObject.GetBelow<MeshFilter>()!;
        var bounds = hull.Mesh!.Bounds;
        return outro is { IsInProgress: false } || Array.TrueForAll([bounds.Min, bounds.Max, bounds.Min with { Z = bounds.Max.Z }, bounds.Max with { Z = bounds.Min.Z }],
            corner => outro.Camera!.WorldToScreen(hull.Transform.PointToWorld(corner)).X is >= 0 and var x && x <= InputState.Screen.Width);
    }
}
