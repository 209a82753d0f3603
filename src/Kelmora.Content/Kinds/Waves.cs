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
        new("shore", 2, [(ZombieKinds.Walker, 14)]),
        new("shore", 3, [(ZombieKinds.Walker, 32), (ZombieKinds.Runner, 14)]),
        new("shore", 4, [(ZombieKinds.Walker, 34), (ZombieKinds.Runner, 9), (ZombieKinds.Bloomer, 9)], new("The Gardener", 105, Bosses.Gardener)),

        new("hilltop", 5, [(ZombieKinds.Walker, 110), (ZombieKinds.Crawler, 90)]),
        new("hilltop", 6, [(ZombieKinds.Runner, 145), (ZombieKinds.Brute, 51)]),
        new("hilltop", 7, [(ZombieKinds.Crawler, 110), (ZombieKinds.Brute, 145)]),
        new("hilltop", 7, [(ZombieKinds.Walker, 160), (ZombieKinds.Brute, 60)], new("The Postman", 3_700, Bosses.Postman)),

        new("ridge", 8, [(ZombieKinds.Brute, 115), (ZombieKinds.Crawler, 55)]),
        new("ridge", 9, [(ZombieKinds.Husk, 120), (ZombieKinds.Runner, 100)]),
        new("ridge", 10, [(ZombieKinds.Husk, 170), (ZombieKinds.Bloomer, 50)]),
        new("ridge", 10, [(ZombieKinds.Brute, 140), (ZombieKinds.Runner, 95)], new("The Roadmender", 38_000, Bosses.Roadmender)),

        new("lighthouse", 11, [(ZombieKinds.Husk, 120), (ZombieKinds.Crawler, 80)]),
        new("lighthouse", 11, [(ZombieKinds.Husk, 155), (ZombieKinds.Runner, 80)], new("The Ferryman", 80_000, Bosses.Ferryman)),
        new("lighthouse", 12, [(ZombieKinds.Husk, 170), (ZombieKinds.Brute, 85)], new("The Bellringer", 100_000, Bosses.Bellringer)),
        new("lighthouse", GreatLamp, [(ZombieKinds.Husk, 100), (ZombieKinds.Bloomer, 100)], new("The Night Watch", 125_000, Bosses.NightWatch)),
    ];
}
