using System.Threading.Tasks;
using Kelmora.Menus;

namespace Kelmora.Persistence;

// What is told to the service, and shown of it.
public sealed partial class GamesService
{
    private const double Complete = 100;
    private const int ShownSaves = 10;

    /// <summary>False when nobody is signed in to whom it could count.</summary>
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

    /// <summary>Loads the scores of a board; false when nobody is signed in.</summary>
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

    /// <summary>Lets the player delete saved games.</summary>
    public static void ShowCloudSaveUI()
    {
        RequireGamesService();
        Show(list => list.ShowSaves("Second copies", SavedGames!, ShownSaves)).Forget();
    }

    private static async ValueTask Show(Action<UIServiceList> show)
    {
        if (Current is { ListUI: { } reference } && await reference is { } list)
            show(list);
    }
}
