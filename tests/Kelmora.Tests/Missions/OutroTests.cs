using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

public sealed class OutroTests
{
    /// <summary>To the end, or until the back key: either way the player stands in his land, and nothing of the story is left in it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_ferry_comes_in_and_gives_the_land_back(bool isCutShort)
    {
        using var game = new AuthoredGame();
        game.Start();
        var (play, hud) = (AuthoredGame.Play, AuthoredGame.Game.PlayUI!);
        play.World!.MissionSystemV2!.BeginUnload();
        game.Run(4, 20);
        var silenced = play.Configuration.DisableMusicRef;
        var view = hud.ViewMode;
        var outro = Scenes.FindObject("Outro")!.Get<OutroCinematic>()!;
        // As the last mission does it: its script goes on when all is over.
        var mission = new MissionInstanceV2(play.World.MissionSystemV2, play.World.MissionSystemV2.FindMission("last-lamp")!);
        var film = Array.Find(mission.Mission.Routine.RequireAsset()!.Split('\n'), static line => line.Contains("$Outro"))!;
        var story = new Execution(MissionCompiler.CompileRoutine(film, mission), mission);
        // Somebody begins to speak while the picture still fades.
        hud.DialogueUI!.ResolveObject()!.BeginDialogue(new(null, "Scout", "Something is coming down."));
        story.Update();
        game.Run(0.2, 20);
        Assert.Equal(Busy.Id_Endgame, BusyChannel.Default.CurrentBusyId);
        game.Run(3.8, 20);
        story.Update();
        Assert.False(story.GetIsComplete());
        Assert.False(UIDialogueTemplate.HasActiveTemplates, "Nobody talks over the picture.");
        Assert.Equal((true, UIPlay.ViewModes.Cinematic, silenced + 1), (outro.IsInProgress, hud.ViewMode, play.Configuration.DisableMusicRef));
        Assert.False(outro.Moored!.IsLive);
        var night = play.World.TimeOfDay!.Time;
        game.Run(30, 20);
        var dawn = play.World.TimeOfDay.Time;
        Assert.InRange(dawn - night, 10, 50);
        game.Run(5, 20);
        Assert.Equal(dawn, play.World.TimeOfDay.Time, 0.5f);

        if (isCutShort)
            Assert.True(hud.SendBack());
        else
            game.Run(outro.Seconds, 20);
        game.Run(4, 20);
        Assert.True(outro.Moored!.IsLive, "She lies there before anybody speaks of her.");
        story.Update();
        Assert.True(story.GetIsComplete());
        Assert.True(UIDialogueTemplate.HasActiveTemplates, "He is heard afterwards.");
        Assert.NotEqual(Busy.Id_Endgame, BusyChannel.Default.CurrentBusyId);
        Assert.Equal((false, view, silenced), (outro.IsInProgress, hud.ViewMode, play.Configuration.DisableMusicRef));
        Assert.NotEqual(dawn, play.World.TimeOfDay.Time, 0.5f);

        // Whoever closes the game at the last words comes back to them, and not to the film.
        game.Close(TimeSpan.FromMinutes(1));
        game.Start();
        var missions = AuthoredGame.Play.World!.MissionSystemV2!;
        mission = new MissionInstanceV2(missions, missions.FindMission("last-lamp")!);
        new Execution(MissionCompiler.CompileRoutine(film, mission), mission).Update();
        Assert.False(Scenes.FindObject("Outro")!.Get<OutroCinematic>()!.IsInProgress);
        Assert.Empty(game.Log.Errors);
    }
}
