using Kelmora.Content;
using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.WorldLogic;

public sealed class ContentScriptTests
{
    private const string Folder = "Texts/en/missions/";
    private const string Ending = ".txt";

    /// <summary>A slip of an author is found here, with file, line and column, and not at midnight by a player.</summary>
    [Fact]
    public void Every_script_of_the_content_is_understood_to_its_last_word()
    {
        using var game = new AuthoredGame();
        game.Start();
        var world = AuthoredGame.Play.World!;
        var missions = new List<MissionV2>();
        world.SceneObject.GetBelow(missions, includeOff: true);
        game.Log.Clear();
        foreach (var mission in missions)
            Assert.NotNull(MissionCompiler.CompileRoutine(mission.Routine.RequireAsset()!, new MissionInstanceV2(mission.System, mission), mission.Routine.ToString()));
        foreach (var progression in world.Progression)
            foreach (var state in progression.States)
                Assert.True(!state.Script.IsValid || state.Script.Require() is not null);
        Assert.Empty(game.Log.Errors);

        var written = typeof(AuthoredWorld).Assembly.GetManifestResourceNames().Select(name => name.Replace('\\', '/'))
            .Where(name => name.StartsWith(Folder, StringComparison.Ordinal)).Select(name => $"missions/{name[Folder.Length..^Ending.Length]}");
        Assert.Empty(written.Except(missions.Select(mission => mission.Routine.ToString())));
    }
}
