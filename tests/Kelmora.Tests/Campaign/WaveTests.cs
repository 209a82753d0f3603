using System.IO;

namespace Kelmora.Tests.Campaign;

/// <summary>
/// Every wave is held by who kept up, and lost by who calls it with what held the one before. The tests fight some; with
/// KELMORA_WAVES set, as "all 10" or "ridge 5 1.2", a table of so many battles each is written beside their program, against
/// hordes of that strength.
/// </summary>
public sealed class WaveTests
{
    // On the scale that the player reads. Nobody can stop before the first wave of a base: none of the older kinds fits there.
    internal static readonly (string Base, int Wave, int[] KeptUp, int[] Stopped)[] Rows =
    [
        ("shore", 0, [2, 1], []),
        ("shore", 1, [3, 3], [3]),
        ("shore", 2, [4, 3, 2], [4]),
        ("hilltop", 0, [5], []),
        ("hilltop", 1, [6, 5], [6]),
        ("hilltop", 2, [7, 6], [7]),
        ("hilltop", 3, [7, 7, 6], [7, 6]),
        ("ridge", 0, [8], []),
        ("ridge", 1, [9, 8], [9]),
        ("ridge", 2, [10, 9], [10]),
        ("ridge", 3, [10, 10, 9], [10, 9]),
        ("lighthouse", 0, [11], []),
        ("lighthouse", 1, [12], [11]),
        ("lighthouse", 2, [12, 11], [12]),
        ("lighthouse", 3, [13], []),
    ];

    [Fact]
    public void A_wave_is_held_by_who_keeps_up_and_lost_by_who_stopped()
    {
        using var field = new WaveField();
        foreach (var (name, wave, keptUp, stopped) in Rows)
            if ((name, wave) is ("shore", 2) or ("ridge", 2))
            {
                Assert.True(field.Fight(name, wave, keptUp, seed: 1).IsHeld, $"Wave {wave + 1} of {name} is too strong.");
                Assert.False(field.Fight(name, wave, stopped, seed: 1).IsHeld, $"Wave {wave + 1} of {name} is too weak.");
            }
    }

    [Fact]
    public void Survey()
    {
        if (Environment.GetEnvironmentVariable("KELMORA_WAVES")?.Split(' ') is not [var wanted, .. var rest])
            return;
        var times = rest is [var number, ..] ? int.Parse(number) : 5;
        var strength = rest is [_, var share, ..] ? float.Parse(share, System.Globalization.CultureInfo.InvariantCulture) : 1;
        using var file = File.CreateText(Path.Combine(AppContext.BaseDirectory, $"waves-{wanted}.txt"));
        file.AutoFlush = true;
        using var field = new WaveField();
        foreach (var (name, wave, keptUp, stopped) in Rows)
        {
            if (wanted != "all" && wanted != name)
                continue;
            file.Write($"{name,-10} {wave + 1}");
            foreach (var turrets in (int[][])[keptUp, stopped])
            {
                if (turrets.Length == 0)
                    continue;
                var fights = Enumerable.Range(1, times).Select(seed => field.Fight(name, wave, turrets, seed, strength)).ToArray();
                file.Write($"   {string.Join(" ", turrets),-9} held {fights.Count(fight => fight.IsHeld) * 100 / times,3} %"
                    + $" in {fights.Min(fight => fight.Seconds),3:0}-{fights.Max(fight => fight.Seconds),3:0} s, beacon {fights.Min(fight => fight.Beacon),4:0%}-{fights.Max(fight => fight.Beacon),4:0%}");
            }
            file.WriteLine(field.Rest);
        }
    }
}
