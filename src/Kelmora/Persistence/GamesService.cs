using System.Threading.Tasks;

namespace Kelmora.Persistence;

/// <summary>The service where players sign in. Here there is none, and so nobody is.</summary>
[StandIn]
public static class GamesService
{
    /// <summary>What leads to the service can be pressed only where there is one.</summary>
    public static bool IsAvailable => false;

    public static bool IsLoggedIn => false;
    public static string Username => "";

    /// <summary>True when the player is signed in at the end of it.</summary>
    /// <param name="silent">Asks him nothing.</param>
    public static ValueTask<bool> Login(bool silent) => new(IsLoggedIn);

    public static void Logout() { }
    public static void ShowLeaderboardsUI(string id) { }
    public static void ShowAchievementsUI() { }
    public static void ShowCloudSaveUI() { }
}
