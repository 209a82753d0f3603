using Kelmora.Content.Models;

namespace Kelmora.Content.Kinds;

/// <summary>The waves of each base, a row each. They were balanced together: whoever changes one plays them all again.</summary>
public static class Waves
{
    /// <param name="Base">The file id of the base; its waves come in this order.</param>
    /// <param name="Turret">The kind, at its best, without which it does not begin.</param>
    /// <param name="Surges">Each is larger than the one before.</param>
    /// <param name="Roads">By which they come, in turn.</param>
    public sealed record Row(string Base, string Turret, (string Kind, int Count)[] Sleepers, int Surges, Boss? Boss = null, int Roads = 2);

    /// <param name="Figure">Makes a new one each time.</param>
    public sealed record Boss(string Name, int Health, Func<SceneObject> Figure);

    public static readonly Row[] Rows =
    [
        new("shore", "Popgun", [(ZombieKinds.Walker, 25)], 3, Roads: 1),
        new("shore", "Stapler", [(ZombieKinds.Walker, 54), (ZombieKinds.Runner, 16)], 4),
        new("shore", "Nailer", [(ZombieKinds.Walker, 32), (ZombieKinds.Runner, 10), (ZombieKinds.Bloomer, 10)], 4, new("The Gardener", 145, Bosses.Gardener)),

        new("hilltop", "Sprinkler", [(ZombieKinds.Walker, 120), (ZombieKinds.Crawler, 60)], 4),
        new("hilltop", "Foghorn", [(ZombieKinds.Runner, 237), (ZombieKinds.Brute, 59)], 3),
        new("hilltop", "Welder", [(ZombieKinds.Crawler, 120), (ZombieKinds.Brute, 200)], 4, Roads: 1),
        new("hilltop", "Welder", [(ZombieKinds.Walker, 110), (ZombieKinds.Brute, 40)], 4, new("The Postman", 4_000, Bosses.Postman)),

        new("ridge", "Slingshot", [(ZombieKinds.Brute, 70), (ZombieKinds.Crawler, 35)], 5),
        new("ridge", "Arc lamp", [(ZombieKinds.Husk, 200), (ZombieKinds.Runner, 130)], 5),
        new("ridge", "Thresher", [(ZombieKinds.Husk, 200), (ZombieKinds.Bloomer, 55)], 5),
        new("ridge", "Thresher", [(ZombieKinds.Brute, 65), (ZombieKinds.Runner, 55)], 3, new("The Roadmender", 68_000, Bosses.Roadmender)),

        new("lighthouse", "Searchlight", [(ZombieKinds.Husk, 140), (ZombieKinds.Crawler, 90)], 5),
        new("lighthouse", "Searchlight", [(ZombieKinds.Husk, 105), (ZombieKinds.Runner, 55)], 5, new("The Ferryman", 44_000, Bosses.Ferryman)),
        new("lighthouse", "Sunlamp", [(ZombieKinds.Husk, 170), (ZombieKinds.Brute, 85)], 5, new("The Bellringer", 95_000, Bosses.Bellringer)),
        new("lighthouse", "Great lamp", [(ZombieKinds.Husk, 115), (ZombieKinds.Bloomer, 115)], 6, new("The Night Watch", 215_000, Bosses.NightWatch)),
    ];
}
