using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Store;
using Kelmora.Zombies;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The sleepers. Each kind is found by its name, as <c>Assets.Find&lt;ZombieType&gt;(ZombieKinds.Walker)</c> and, to let some
/// rise, as <c>Assets.Find&lt;ZombieTemplateCollection&gt;(ZombieKinds.Walker)</c>.
/// </summary>
public static class ZombieKinds
{
    public const string Walker = "Walker";
    public const string Runner = "Runner";
    public const string Bloomer = "Bloomer";
    public const string Crawler = "Crawler";
    public const string Brute = "Brute";
    public const string Husk = "Husk";

    /// <summary>The company that rises when no other is named.</summary>
    public const string Anybody = "Anybody";

    private const ZombieBehaviourFlags Usual =
        ZombieBehaviourFlags.AttackSource | ZombieBehaviourFlags.AttackInRange | ZombieBehaviourFlags.MeleeAttack;

    /// <param name="Looks">The number of figures that look different.</param>
    /// <param name="Width">The width of the room that one sleeper takes up.</param>
    /// <param name="Health">The least hit points. The most are one less than this and <c>Luck</c> together.</param>
    private sealed record Row(
        string Name, int Looks, float Width, int Health, int Luck, float Walks, float Runs, int Coins, ZombieBehaviourFlags Behaviours = Usual);

    private static readonly Row[] Rows =
    [
        new(Walker, 3, 0.7f, 3, 2, 0.3f, 1.5f, 3),
        new(Runner, 3, 0.6f, 2, 2, 0.6f, 3, 4),
        new(Bloomer, 2, 0.9f, 8, 0, 0.3f, 1.2f, 6, Usual | ZombieBehaviourFlags.Boomer),
        new(Crawler, 2, 1.2f, 16, 0, 0.5f, 2.2f, 10),
        new(Brute, 2, 1.5f, 40, 0, 0.4f, 1.2f, 20),
        new(Husk, 2, 0.9f, 200, 0, 0.3f, 1.3f, 60),
    ];

    /// <summary>
    /// The companies, which are kinds that rise together. A kind that is listed twice comes twice as often.
    /// </summary>
    private static readonly (string Name, string[] Kinds)[] Companies =
    [
        (Anybody, [Walker, Walker, Walker, Runner, Bloomer]),
        ("Villagers", [Walker, Walker, Walker, Runner]),
        ("Stranded", [Walker, Crawler]),
        ("Valley", [Walker, Bloomer]),
        ("Woods", [Brute, Runner]),
        ("Farmers", [Crawler, Brute]),
        ("Fog", [Husk, Bloomer]),
        ("Watch", [Husk, Crawler]),
    ];

    /// <summary>Every look of every kind, in the order of the registry.</summary>
    public static EZombie[] Templates
    {
        get
        {
            var all = new List<EZombie>();
            foreach (var row in Rows)
                all.AddRange(Assets.Find<ZombieTemplateCollection>(row.Name)!.Templates);
            return [.. all];
        }
    }

    internal static void Make()
    {
        foreach (var row in Rows)
        {
            var kind = Assets.Add(new ZombieType
            {
                Name = row.Name,
                Size = new Vector2(row.Width),
                DeathSound = SoundTable.Find(row.Name == Bloomer ? "bloomer" : "sits down"),
                IncomeOnDeath = new ResourceSet(Assets.Find<Currency>(Money.Coins), row.Coins),
                Configuration = new ZombieConfiguration
                {
                    HPBase = row.Health, HPRandom = row.Luck, WalkSpeed = row.Walks, Speed = row.Runs, Behaviours = row.Behaviours,
                },
            });
            var looks = new EZombie[row.Looks];
            for (var i = 0; i < looks.Length; i++)
                looks[i] = SleeperTemplates.Make(row.Name, kind, i);
            Assets.Add(new ZombieTemplateCollection { Name = row.Name, OwnTemplates = looks });
        }
        foreach (var (name, kinds) in Companies)
            Assets.Add(new ZombieTemplateCollection
            {
                Name = name, Inherit = Array.ConvertAll(kinds, static kind => Assets.Find<ZombieTemplateCollection>(kind)!),
            });
    }
}
