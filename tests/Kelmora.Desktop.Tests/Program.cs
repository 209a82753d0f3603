using Kelmora.Store;

namespace Kelmora.Desktop.Tests;

/// <summary>
/// Started by a test as a process of its own: plays the game, earning a gem and saving without end, and says how many there
/// are, until it is killed.
/// </summary>
internal static class Program
{
    public const string Mark = "gems ";

    private const int SavesPerFrame = 20;

    private static void Main(string[] arguments)
    {
        Preferences.Open(arguments[0]);
        using var game = new PlayedGame(64, 36);
        game.RunUntil(() => Game.Instance is { IsLive: true, Play.IsLoaded: true }, frames: 10_000);
        var play = Game.Instance!.Play;
        Say();
        do
        {
            for (var i = 0; i < SavesPerFrame; i++)
            {
                play.Deliver(new ResourceSet(play.PremiumResource, 1));
                Game.Instance.SaveGame();
                Preferences.Finish();
                Say();
            }
        }
        while (game.Run());

        void Say() => Console.WriteLine($"{Mark}{play.GetResource(play.PremiumResource)!.Amount:0}");
    }
}
