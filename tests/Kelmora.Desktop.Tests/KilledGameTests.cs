using System.Diagnostics;
using System.IO;

namespace Kelmora.Desktop.Tests;

public sealed class KilledGameTests
{
    private const int Players = 4;
    private const int KillsPerPlayer = 5;
    private const int StartingGems = 10;
    private const int MostSaves = 5;
    private const int LongestDelay = 20;

    [Fact]
    public async Task A_game_killed_while_it_saves_goes_on_from_its_last_save()
    {
        // Skips this test where there are no graphics, because the started games could only skip themselves.
        new HiddenWindow().Dispose();
        // Side by side, because most of the time goes into starting the game.
        await Task.WhenAll(Enumerable.Range(0, Players).Select(player => Task.Run(() => PlayAndKill(new Random(player)))));
    }

    private static void PlayAndKill(Random random)
    {
        var folder = Directory.CreateTempSubdirectory("kelmora").FullName;
        try
        {
            var saved = StartingGems;
            for (var kill = 0; kill <= KillsPerPlayer; kill++)
            {
                using var game = Start(folder);
                var loaded = ReadGems(game);
                // The last save may have been finished, but not yet reported.
                Assert.InRange(loaded ?? -1, saved, saved + 1);
                saved = loaded!.Value;
                for (var wait = random.Next(MostSaves); wait > 0; wait--)
                    saved = ReadGems(game)!.Value;
                System.Threading.Thread.Sleep(random.Next(LongestDelay));
                game.Kill();
                while (ReadGems(game) is { } said)
                    saved = said;
                game.WaitForExit();
            }
            Expect.More(saved, StartingGems);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static Process Start(string folder) =>
        Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["play", folder]) { RedirectStandardOutput = true })!;

    /// <summary>The number of gems that the game reports next; null when it has ended. The game's log is in the same stream.</summary>
    private static int? ReadGems(Process game)
    {
        while (game.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith(Program.Mark, StringComparison.Ordinal) && int.TryParse(line[Program.Mark.Length..], out var gems))
                return gems;
        return null;
    }
}
