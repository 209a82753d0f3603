using System.Text;
using Kelmora.Persistence;

namespace Kelmora.Tests.Persistence;

/// <summary>The games service on this machine keeps its data from one start to the next.</summary>
public sealed class LocalGamesTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Scores_and_achievements_outlive_the_game()
    {
        var games = SignIn();
        foreach (var score in (int[])[5, 9, 9, 1, 2, 3, 4, 6, 7, 8, 10, 11])
            games.ReportScore("tins", score);
        games.ReportProgress("Good Night", 40);
        games.ReportProgress("Good Night", 30);
        games.ReportProgress("Landlord", 250);

        games = SignIn();
        games.LoadScores("tins", scores => Assert.Equal([11, 10, 9, 8, 7, 6, 5, 4, 3, 2], scores.Select(score => score.Score)));
        Assert.Equal((40, 100), (games.GetProgress()["Good Night"], games.GetProgress()["Landlord"]));
    }

    [Fact]
    public void A_player_who_signed_out_is_not_signed_in_again_by_itself()
    {
        SignIn().SignOut();
        var games = new LocalGames();
        games.Authenticate(isSilent: true, (isSignedIn, _) => Assert.False(isSignedIn));
        games.SavedGames.FetchAll(true, (status, _) => Assert.Equal(ServiceStatus.AuthenticationError, status));
        games.Authenticate(isSilent: false, (isSignedIn, _) => Assert.True(isSignedIn));
        Assert.NotNull(SignIn().LocalUser);
    }

    [Theory]
    [InlineData("")]
    [InlineData("nonsense")]
    [InlineData("{\"Achievements\":null,\"Boards\":null}")]
    public void A_damaged_record_begins_anew(string record)
    {
        Preferences.SetString("LocalGames", record);
        Assert.Empty(SignIn().GetProgress());
    }

    [Theory]
    [InlineData("cloud.sav", true)]
    [InlineData("cloud.sav.bak", true)]
    [InlineData("../cloud", false)]
    [InlineData(".hidden", false)]
    [InlineData("a b", false)]
    [InlineData("", false)]
    public void Only_plain_names_are_opened(string name, bool isOpened) =>
        SignIn().SavedGames.Open(name,
            (status, game) => Assert.Equal((isOpened ? ServiceStatus.Success : ServiceStatus.BadInput, isOpened), (status, game is not null)));

    [Fact]
    public void Saved_games_are_kept_listed_and_deleted()
    {
        Keep("a", "first\nline", "1F:x:y");
        Keep("b", "second", "2:x:y");
        Keep("a", "third\nline", "20:x:y");
        var saves = SignIn().SavedGames;
        saves.FetchAll(false, (_, games) => Assert.Equal([("a", 32), ("b", 2)], games.Select(game => (game.Name, game.PlayTime.Ticks))));
        saves.Read(new("a"), (_, data) => Assert.Equal("third\nline", Encoding.UTF8.GetString(data!)));
        saves.Delete(new("a"));
        saves.Read(new("a"), (status, data) => Assert.Equal((ServiceStatus.Success, 0), (status, data!.Length)));
        saves.FetchAll(false, (_, games) => Assert.Equal("b", Assert.Single(games).Name));

        static void Keep(string name, string data, string description) =>
            SignIn().SavedGames.Commit(new(name), description, default, Encoding.UTF8.GetBytes(data), status => Assert.Equal(ServiceStatus.Success, status));
    }

    private static LocalGames SignIn()
    {
        var games = new LocalGames();
        games.Authenticate(isSilent: true, static (_, _) => { });
        return games;
    }
}
