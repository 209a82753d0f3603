using System.Threading.Tasks;
using Kelmora.Menus;

namespace Kelmora.Persistence;

// Reports achievements and scores to the service, and shows the lists that it keeps.
public sealed partial class GamesService
{
    private const double Complete = 100;
    private const int ShownSaves = 10;

    /// <summary>Returns false, and reports nothing, while the player is signed out.</summary>
    public static bool SetAchievementProgress(string id, double progress)
    {
        if (!IsLoggedIn)
            return false;
        PlayPlatform.Value!.ReportProgress(id, progress);
        return true;
    }

    public static bool TriggerAchievement(string id) => SetAchievementProgress(id, Complete);

    public static bool SetLeaderboard(string id, long value)
    {
        if (!IsLoggedIn)
            return false;
        PlayPlatform.Value!.ReportScore(id, value);
        return true;
    }

    /// <summary>Loads the scores of a leaderboard. Returns false while the player is signed out.</summary>
    public static bool GetLeaderboard(string id, Action<IReadOnlyList<BoardScore>> answer)
    {
        if (!IsLoggedIn)
            return false;
        PlayPlatform.Value!.LoadScores(id, answer);
        return true;
    }

    public static void ShowAchievementsUI()
    {
        if (IsLoggedIn)
            Show(list => list.ShowAchievements(PlayPlatform.Value!.GetProgress())).Forget();
    }

    public static void ShowLeaderboardsUI(string id) => GetLeaderboard(id, scores => Show(list => list.ShowScores(id, scores)).Forget());

    /// <summary>Signs the player in, and lists his saves in the cloud, where he can delete them.</summary>
    public static async ValueTask ShowCloudSaveUI()
    {
        RequireGamesService();
        if (await Login(silent: false))
            await Show(list => list.ShowSaves("Second copies", SavedGames!, ShownSaves));
    }

    private static async ValueTask Show(Action<UIServiceList> show)
    {
        if (Current is { ListUI: { } reference } && await reference is { } list)
            show(list);
    }
}
