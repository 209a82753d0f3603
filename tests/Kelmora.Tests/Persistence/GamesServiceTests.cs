using Kelmora.Persistence;

namespace Kelmora.Tests.Persistence;

/// <summary>Signing in and out, the listeners that are told of it, and the scores that are sent.</summary>
public sealed class GamesServiceTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly ScriptedGames _games = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public async Task Every_listener_is_told_once_how_an_attempt_to_sign_in_ended()
    {
        _games.IsPrompt = false;
        Begin();
        var heard = new Ear();
        GamesService.RegisterOnLogin(heard, true, prewarm: true);
        Assert.True(GamesService.IsLoggingIn);
        _games.AnswerAll();
        // The player was not signed in before, so nothing has changed.
        Assert.Empty(heard.States);

        var (first, second) = (Await(), Await());
        Assert.False(first.IsCompleted);
        _games.LocalUser = new("Odda");
        _games.AnswerAll();
        Assert.True(await first && await second);
        Assert.Equal([true], heard.States);
        Assert.Equal(["login True", "login False", "login False"], _games.Calls);

        Assert.True(GamesService.Login(silent: false).IsCompleted);
        GamesService.Logout();
        Assert.Equal([true, false], heard.States);
        Assert.Equal(("", false), (GamesService.Username, GamesService.SetLeaderboard("board", 1)));

        static async Task<bool> Await() => await GamesService.Login(silent: false);
    }

    [Fact]
    public void The_best_score_of_a_run_is_sent_whenever_the_player_is_signed_in()
    {
        Begin();
        var board = new Leaderboard { Name = "Tins", ServiceId = "tins" };
        board.Require(silent: true);
        Assert.False(board.IsRegistered);
        board.NotifyScoreAchieved(0);
        board.NotifyScoreAchieved(70);
        board.NotifyScoreAchieved(50);
        Assert.Empty(_games.Scores);

        _games.LocalUser = new("Odda");
        GamesService.Instance!.NotifyLoginResult();
        Assert.Equal([70], _games.Scores);
        board.NotifyScoreAchieved(60);
        board.NotifyScoreAchieved(90);
        Assert.Equal([70, 70, 90], _games.Scores);

        // Panels ask each time they open, but the service is not asked as often.
        var asked = _games.Calls.Count(call => call == "scores");
        board.Require(silent: true);
        Assert.Equal(asked, _games.Calls.Count(call => call == "scores"));
        _world.Run(3);
        board.Require(silent: true);
        Assert.Equal(asked + 1, _games.Calls.Count(call => call == "scores"));
    }

    private void Begin()
    {
        GamesService.RequireGamesService(_games);
        _world.Add<GamesService>();
    }

    private sealed class Ear : GamesService.IOnLoginCallback
    {
        public List<bool> States { get; } = [];
        public void NotifyLoginResult(bool isSignedIn) => States.Add(isSignedIn);
    }
}
