namespace Kelmora.Persistence;

/// <summary>The service where players sign in. Here there is none, and so nobody is.</summary>
[StandIn]
public static class GamesService
{
    public static void ShowLeaderboardsUI(string id) { }
}
