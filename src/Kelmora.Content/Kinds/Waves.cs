using Kelmora.Content.Models;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The waves of each base, one row for each. They are balanced against each other: after a change, all have to be
/// played again.
/// </summary>
public static class Waves
{
    /// <param name="Base">The file id of the base; its waves come in this order.</param>
    /// <param name="Turret">The kind of turret that the base needs, at its highest level, before the wave
    /// begins.</param>
    /// <param name="Takes">How many turrets of that kind hold the wave. One of the kind below counts as 0.55.</param>
    /// <param name="Sleepers">The kinds in the order in which they rise. Broad ones come first, or they would stand in
    /// a ring around the others.</param>
    /// <param name="Surges">The number of surges, each of which is larger than the one before.</param>
    /// <param name="Roads">The number of roads by which they come, in turn.</param>
    public sealed record Row(string Base, string Turret, double Takes, (string Kind, int Count)[] Sleepers, int Surges, Boss? Boss = null, int Roads = 2);

    /// <param name="Figure">Makes a new figure at each call.</param>
    public sealed record Boss(string Name, int Health, Func<SceneObject> Figure);

    public static readonly Row[] Rows =
    [
        new("shore", "Popgun", 1, [(ZombieKinds.Walker, 25)], 3, Roads: 1),
        new("shore", "Stapler", 1.55, [(ZombieKinds.Walker, 54), (ZombieKinds.Runner, 16)], 4),
        new("shore", "Nailer", 1.55, [(ZombieKinds.Walker, 32), (ZombieKinds.Runner, 10), (ZombieKinds.Bloomer, 10)], 4,
            new("The Gardener", 145, Bosses.Gardener)),

        new("hilltop", "Sprinkler", 1, [(ZombieKinds.Walker, 120), (ZombieKinds.Crawler, 60)], 4),
        new("hilltop", "Foghorn", 1.55, [(ZombieKinds.Brute, 59), (ZombieKinds.Runner, 213)], 3),
        new("hilltop", "Welder", 1.55, [(ZombieKinds.Crawler, 120), (ZombieKinds.Brute, 200)], 4, Roads: 1),
        new("hilltop", "Welder", 2.4, [(ZombieKinds.Walker, 110), (ZombieKinds.Brute, 40)], 4, new("The Postman", 4_000, Bosses.Postman)),

        new("ridge", "Slingshot", 1, [(ZombieKinds.Brute, 70), (ZombieKinds.Crawler, 35)], 5),
        new("ridge", "Arc lamp", 1.55, [(ZombieKinds.Husk, 200), (ZombieKinds.Runner, 130)], 5),
        new("ridge", "Thresher", 1.55, [(ZombieKinds.Husk, 200), (ZombieKinds.Bloomer, 55)], 5),
        new("ridge", "Thresher", 2.4, [(ZombieKinds.Brute, 65), (ZombieKinds.Runner, 55)], 3, new("The Roadmender", 68_000, Bosses.Roadmender)),

        new("lighthouse", "Searchlight", 1, [(ZombieKinds.Husk, 140), (ZombieKinds.Crawler, 90)], 5),
        new("lighthouse", "Searchlight", 1.55, [(ZombieKinds.Husk, 105), (ZombieKinds.Runner, 55)], 5, new("The Ferryman", 44_000, Bosses.Ferryman)),
        new("lighthouse", "Sunlamp", 1.55, [(ZombieKinds.Husk, 170), (ZombieKinds.Brute, 85)], 5, new("The Bellringer", 95_000, Bosses.Bellringer)),
        new("lighthouse", "Great lamp", 1, [(ZombieKinds.Husk, 115), (ZombieKinds.Bloomer, 115)], 6, new("The Night Watch", 215_000, Bosses.NightWatch)),
    ];
}
