using Kelmora.Content;
using Kelmora.Missions;
using Kelmora.ScriptingV2;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.WorldLogic;

public sealed class ContentScriptTests
{
    private const string Folder = "Texts/en/";
    private const string Ending = ".txt";

    /// <summary>Finds an author's mistake in a script here, with its file, line and column, before a player meets it.</summary>
    [Fact]
    public void Every_script_of_the_content_compiles_without_an_error()
    {
        using var game = new AuthoredGame();
        game.Start();
        var world = AuthoredGame.Play.World!;
        var missions = new List<MissionV2>();
        world.SceneObject.GetBelow(missions, includeOff: true);
        game.Log.Clear();
        foreach (var mission in missions)
            Assert.NotNull(MissionCompiler.CompileRoutine(mission.Routine.RequireAsset()!, new MissionInstanceV2(mission.System, mission),
                mission.Routine.ToString()));
        foreach (var progression in world.Progression)
            foreach (var state in progression.States)
                Assert.True(!state.Script.IsValid || state.Script.Require() is not null);
        var speakers = new TurretLevelDialogueCompiler(AuthoredGame.Play.DialogueManager!);
        foreach (var voice in FindWritten("voices/"))
            Assert.NotNull(speakers.Compile(new RoutineReference(voice)));
        Assert.Empty(game.Log.Errors);
        Assert.Empty(FindWritten("missions/").Except(missions.Select(mission => mission.Routine.ToString())));
    }

    private static IEnumerable<string> FindWritten(string folder) => typeof(AuthoredWorld).Assembly.GetManifestResourceNames()
        .Select(name => name.Replace('\\', '/')).Where(name => name.StartsWith(Folder + folder, StringComparison.Ordinal))
        .Select(name => name[Folder.Length..^Ending.Length]);
}
