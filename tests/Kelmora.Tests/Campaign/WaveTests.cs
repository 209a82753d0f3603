using System.IO;

namespace Kelmora.Tests.Campaign;

/// <summary>
/// Every wave is held by who kept up, and lost by who has only what it takes to call it. The tests fight the first base; with
/// KELMORA_WAVES set, "all" or the name of one, a table of several strengths is written beside their program.
/// </summary>
public sealed class WaveTests
{
    // On the scale that the player reads. The first wave of a base is easy, that of the last one most of all: whoever gets that far has done enough.
    private static readonly (string Base, int Wave, int[] KeptUp, int[] Stopped)[] Rows =
    [
        ("shore", 0, [2, 2], [1]),
        ("shore", 1, [3, 3, 2], [3]),
        ("shore", 2, [4, 4, 3], [4, 1]),
        ("hilltop", 0, [5, 5, 5], [5]),
        ("hilltop", 1, [6, 6, 5], [6]),
        ("hilltop", 2, [7, 6, 5], [7]),
        ("hilltop", 3, [7, 7, 6], [7, 6]),
        ("ridge", 0, [8, 8], [8]),
        ("ridge", 1, [9, 9, 8], [9]),
        ("ridge", 2, [10, 9, 8], [10]),
        ("ridge", 3, [10, 10, 9], [10, 9]),
        ("lighthouse", 0, [11], [11]),
        ("lighthouse", 1, [11, 11], [11]),
        ("lighthouse", 2, [12, 11], [12]),
        ("lighthouse", 3, [13, 11], [12, 12]),
    ];

    [Fact]
    public void The_first_waves_are_held_by_who_keeps_up()
    {
        using var field = new WaveField();
        foreach (var (name, wave, keptUp, stopped) in Rows[1..3])
        {
            Assert.True(field.Fight(name, wave, keptUp).IsHeld, $"Wave {wave + 1} is too strong.");
            Assert.False(field.Fight(name, wave, stopped, 1.15f).IsHeld, $"Wave {wave + 1} is too weak.");
        }
    }

    [Fact]
    public void Survey()
    {
        if (Environment.GetEnvironmentVariable("KELMORA_WAVES") is not { } wanted)
            return;
        using var file = File.CreateText(Path.Combine(AppContext.BaseDirectory, $"waves-{wanted}.txt"));
        file.AutoFlush = true;
        using var field = new WaveField();
        foreach (var (name, wave, keptUp, stopped) in Rows)
            if (wanted == "all" || wanted == name)
                foreach (var strength in (float[])[0.85f, 1, 1.2f])
                {
                    file.Write($"{name} {wave + 1} x{strength:0.00}:");
                    foreach (var turrets in (int[][])[keptUp, stopped])
                    {
                        var (isHeld, seconds, least) = field.Fight(name, wave, turrets, strength);
                        file.Write($"   {string.Join(" ", turrets),-9} {(isHeld ? "held" : "LOST")} {seconds,3:0} s, beacon {least,3}");
                    }
                    file.WriteLine(field.Rest);
                }
    }
}
