using System.IO;

namespace Kelmora.Tests.Campaign;

/// <summary>
/// Each wave is held by a player who keeps up, and lost with the turrets that held the wave before. The tests fight some; with
/// KELMORA_WAVES set, as "all 10" or "ridge 5 1.2", a table of so many battles each is written beside their program, against
/// hordes of that strength.
/// </summary>
public sealed class WaveTests
{
    // Each kind at its highest level, or at the level after its name. The first wave of a base has no second list: no older kind fits there.
    internal static readonly (string Base, int Wave, string[] KeptUp, string[] Stopped)[] Rows =
    [
        ("shore", 0, ["Popgun", "Popgun 1"], []),
        ("shore", 1, ["Stapler", "Stapler"], ["Stapler"]),
        ("shore", 2, ["Nailer", "Stapler", "Popgun"], ["Nailer"]),
        ("hilltop", 0, ["Sprinkler"], []),
        ("hilltop", 1, ["Foghorn", "Sprinkler"], ["Foghorn"]),
        ("hilltop", 2, ["Welder", "Foghorn"], ["Welder"]),
        ("hilltop", 3, ["Welder", "Welder", "Foghorn"], ["Welder", "Foghorn"]),
        ("ridge", 0, ["Slingshot"], []),
        ("ridge", 1, ["Arc lamp", "Slingshot"], ["Arc lamp"]),
        ("ridge", 2, ["Thresher", "Arc lamp"], ["Thresher"]),
        ("ridge", 3, ["Thresher", "Thresher", "Arc lamp"], ["Thresher", "Arc lamp"]),
        ("lighthouse", 0, ["Searchlight"], []),
        ("lighthouse", 1, ["Sunlamp"], ["Searchlight"]),
        ("lighthouse", 2, ["Sunlamp", "Searchlight"], ["Sunlamp"]),
        ("lighthouse", 3, ["Great lamp"], []),
    ];

    [Fact]
    public void A_wave_is_held_by_a_player_who_keeps_up_and_lost_with_the_turrets_of_the_wave_before()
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
            foreach (var turrets in (string[][])[keptUp, stopped])
            {
                if (turrets.Length == 0)
                    continue;
                var fights = Enumerable.Range(1, times).Select(seed => field.Fight(name, wave, turrets, seed, strength)).ToArray();
                file.Write($"   {string.Join(", ", turrets),-28} held {fights.Count(fight => fight.IsHeld) * 100 / times,3} %"
                    + $" in {fights.Min(fight => fight.Seconds),3:0}-{fights.Max(fight => fight.Seconds),3:0} s, "
                        + $"beacon {fights.Min(fight => fight.Beacon),4:0%}-{fights.Max(fight => fight.Beacon),4:0%}");
            }
            file.WriteLine(field.Rest);
        }
    }
}
