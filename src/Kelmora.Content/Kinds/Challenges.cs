/*
 * Builds the table of repeatable challenges, each a counter with rising thresholds. Make passes
 * every row through Add, which packs texts, icon, counter and tiers into one Challenge. By
 * supplies counters that tell kills apart by who caused them, Of those that tell them apart by
 * kind of zombie, and the last two rows bring their own. Nothing is cached, so each call of Make
 * builds new objects.
 */
using Kelmora.Bases;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Missions;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora.Content.Kinds;

/// <summary>The challenges, which can be repeated, one row for each. The game lists them in this order.</summary>
internal static class Challenges
{
    public static Challenge[] Make() =>
    [
        Add("good-night", "Good night", "Sleepers seated: {{Count}}.", Icons.Moon, By(WV_ZombieKillsBySource.Sources.All), 100, 1_000, 5_000, 20_000),
        Add("by-hand", "By hand", "Seated by the squad: {{Count}}.", Icons.Rifle, By(WV_ZombieKillsBySource.Sources.Player), 50, 300, 1_000, 3_000),
        Add("night-porter", "Night porter", "Seated by turrets: {{Count}}.", Icons.Turret, By(WV_ZombieKillsBySource.Sources.BaseSegment), 100, 1_000, 10_000),
        Add("light-sleepers", "Light sleepers", "Joggers (Runners) seated: {{Count}}.", Icons.Wave, Of(ZombieKinds.Runner), 50, 500, 2_000),
        Add("gardening", "Gardening", "Bushes (Bloomers) seated: {{Count}}.", Icons.Sun, Of(ZombieKinds.Bloomer), 20, 200, 800),
        Add("low-ceiling", "Low ceiling", "Blankets (Crawlers) seated: {{Count}}.", Icons.Down, Of(ZombieKinds.Crawler), 50, 400, 1_500),
        Add("wide-load", "Wide load", "Mattresses (Brutes) seated: {{Count}}.", Icons.Building, Of(ZombieKinds.Brute), 50, 300, 1_000),
        Add("bark-and-bite", "Bark and bite", "Birches (Husks) seated: {{Count}}.", Icons.Attack, Of(ZombieKinds.Husk), 50, 400, 1_500),
        Add("hay-fever", "Hay fever", "Hurt by spores: {{Count}}. With regret.", Icons.Heart, new WV_BloomerDamage(), 50, 500),
        Add("landlord", "Landlord", "Bases with a light: {{Count}}.", Icons.Beacon, new WV_BaseCount { Modes = BaseSegment.ModesFlags.Activated }, 1, 3, 5),
    ];

    /// <summary>
    /// The braces in says stand in plain strings, so {{Count}} arrives in the display with both
    /// pairs. Tiers 1, 3, 5 become three TierData, which all share the row's icon.
    /// </summary>
    private static Challenge Add(string id, string name, string says, Sprite icon, WorldValue counted, params int[] tiers) => new()
    {
        Name = name, ServiceAchievementId = id, Display = new(name, says, icon), Statistic = counted,
        Tiers = Array.ConvertAll(tiers, count => new Challenge.TierData(count, icon)),
    };

    private static WV_ZombieKillsBySource By(WV_ZombieKillsBySource.Sources source) => new() { Source = source };

    /// <summary>
    /// Needs the collection called kind to be registered already: a missing one fails here, while
    /// the table is built, not when kills are counted.
    /// </summary>
    private static WV_ZombieKills Of(string kind) => new() { ZombieTemplates = [.. Assets.Find<ZombieTemplateCollection>(kind)!.Templates] };
}
