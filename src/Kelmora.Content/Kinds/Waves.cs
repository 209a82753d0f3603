using Kelmora.Content.Models;

namespace Kelmora.Content.Kinds;

/// <summary>The waves of each base, a row each. They were balanced together: whoever changes one plays them all again.</summary>
public static class Waves
{
    /// <param name="Base">The file id of the base; its waves come in this order.</param>
    /// <param name="TurretLevel">Of the best turret without which it does not begin, as the player reads it.</param>
    public sealed record Row(string Base, int TurretLevel, (string Kind, int Count)[] Sleepers, Boss? Boss = null);

    /// <param name="Figure">Makes a new one each time.</param>
    public sealed record Boss(string Name, int Health, Func<SceneObject> Figure);

    /// <summary>The last one of the scale, beyond all kinds that can be fused.</summary>
    private const int GreatLamp = 13;

    public static readonly Row[] Rows =
    [
        new("shore", 2, [(ZombieKinds.Walker, 25)]),
        new("shore", 3, [(ZombieKinds.Walker, 27), (ZombieKinds.Runner, 12)]),
        new("shore", 4, [(ZombieKinds.Walker, 28), (ZombieKinds.Runner, 7), (ZombieKinds.Bloomer, 7)], new("The Gardener", 85, Bosses.Gardener)),

        new("hilltop", 5, [(ZombieKinds.Walker, 58), (ZombieKinds.Crawler, 19)]),
        new("hilltop", 6, [(ZombieKinds.Runner, 77), (ZombieKinds.Brute, 26)]),
        new("hilltop", 7, [(ZombieKinds.Crawler, 85), (ZombieKinds.Brute, 43)]),
        new("hilltop", 7, [(ZombieKinds.Walker, 109), (ZombieKinds.Brute, 36)], new("The Postman", 2_200, Bosses.Postman)),

        new("ridge", 8, [(ZombieKinds.Brute, 67), (ZombieKinds.Crawler, 34)]),
        new("ridge", 9, [(ZombieKinds.Husk, 66), (ZombieKinds.Runner, 66)]),
        new("ridge", 10, [(ZombieKinds.Husk, 117), (ZombieKinds.Bloomer, 39)]),
        new("ridge", 10, [(ZombieKinds.Brute, 140), (ZombieKinds.Runner, 100)], new("The Roadmender", 39_000, Bosses.Roadmender)),

        new("lighthouse", 11, [(ZombieKinds.Husk, 56), (ZombieKinds.Crawler, 56)]),
        new("lighthouse", 11, [(ZombieKinds.Husk, 110), (ZombieKinds.Runner, 55)], new("The Ferryman", 28_000, Bosses.Ferryman)),
        new("lighthouse", 12, [(ZombieKinds.Husk, 131), (ZombieKinds.Brute, 66)], new("The Bellringer", 46_000, Bosses.Bellringer)),
        new("lighthouse", GreatLamp, [(ZombieKinds.Husk, 123), (ZombieKinds.Bloomer, 123)], new("The Night Watch", 184_000, Bosses.NightWatch)),
    ];
}
