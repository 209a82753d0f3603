using Kelmora.Store;
using Xunit.Runner.InProc.SystemConsole;

namespace Kelmora.Desktop.Tests;

/// <summary>
/// Runs the tests. Started by one of them as a process of its own, with "play" and a folder: plays the game, earning a gem and
/// saving without end, and says how many there are, until it is killed.
/// </summary>
internal static class Program
{
    public const string Mark = "gems ";

    private const int SavesPerFrame = 20;

    private static Task<int> Main(string[] arguments)
    {
        if (arguments is not ["play", var folder])
            return ConsoleRunner.Run(arguments);
        Preferences.Open(folder);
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
        return Task.FromResult(0);

        void Say() => Console.WriteLine($"{Mark}{play.GetResource(play.PremiumResource)!.Amount:0}");
    }
}
