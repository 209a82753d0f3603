using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Units;

namespace Kelmora.Content.Kinds;

// The differences between the kinds of turrets. A new kind between two others needs a row between theirs.
public static partial class Turrets
{
    /// <summary>The values of a turret at one of its levels.</summary>
    /// <param name="Coins">The coins that it earns every ten seconds.</param>
    /// <param name="Shots">The number of shots per second.</param>
    /// <param name="Drawn">How much of the horde it draws.</param>
    private readonly record struct Level(int Coins, int Damage, int Shots, int Range, int Drawn);

    /// <param name="Home">The keyword of the bases that take it.</param>
    /// <param name="Says">The text on the store's card, besides the numbers.</param>
    private sealed record Row(string Name, string Id, string Home, Sprite Icon, string Says)
    {
        /// <summary>
        /// The level that a base needs before two turrets of the kind below can be fused into this one there.
        /// </summary>
        public int FusedFrom { get; init; }

        /// <summary>The price in coins once it is far below the best turret; 0 when it isn't sold.</summary>
        public int Price { get; init; }

        /// <summary>The height over the ground of the joint that tilts the head.</summary>
        public float Height { get; init; }

        public Action<SceneObject>? Head { get; init; }

        /// <summary>Builds the part that turns below the head, but doesn't tilt.</summary>
        public Action<SceneObject>? Stand { get; init; }

        public ShootEffect? Shot { get; init; }

        /// <summary>Where the turret's shots begin, relative to the joint that tilts.</summary>
        public Vector3 Muzzle { get; init; } = new(0, 0, 1.5f);

        /// <summary>Adds the movement of the parts when the turret fires.</summary>
        public Action<AnimationClip>? Recoil { get; init; }

        public Level[] Levels { get; init; } = [];
    }

    /// <summary>The kinds, from the weakest to the strongest.</summary>
    private static Row[] ListRows() =>
    [
        new("Popgun", "popgun", Yard, Icons.Popgun, "Shoots peas. Hard ones.")
        {
            Price = 1_000, Height = 1.6f, Head = TurretHeads.Popgun, Shot = Shots.Peas(),
            Levels = [new(Coins: 2, Damage: 2, Shots: 1, Range: 12, Drawn: 8), new(4, 3, 1, 12, 10)],
            Recoil = clip =>
            {
                for (var horn = 0; horn < 3; horn++)
                    clip.Move($"Cork{horn}", (0, default), (0.04f, new(0, 0, 0.34f)), (0.3f, default));
                clip.Scale("Bowl", (0, Vector3.One), (0.06f, new(1.05f, 1.12f, 1.05f)), (0.2f, Vector3.One));
            },
        },
        new("Stapler", "stapler", Yard, Icons.Stapler, "For documents. Many documents.")
        {
            FusedFrom = 1, Price = 4_000, Height = 1.4f, Head = TurretHeads.Stapler, Shot = Shots.Staples(), Levels = [new(9, 5, 1, 13, 12)],
            Recoil = clip => clip.Turn("Jaw", (0, default), (0.06f, new(16, 0, 0)), (0.26f, default)),
        },
        new("Nailer", "nailer", Yard, Icons.Nailer, "Long nails, short temper.")
        {
            FusedFrom = 2, Price = 10_000, Height = 1.65f, Head = TurretHeads.Nailer, Shot = Shots.Nails(), Muzzle = new(0, 0, 1.8f),
            Levels = [new(20, 9, 1, 13, 14)],
            Recoil = clip => clip.Move("Nose", (0, default), (0.05f, new(0, 0, -0.15f)), (0.2f, default))
                .Turn("Reel", (0, default), (0.2f, new(30, 0, 0)), (0.3f, new(0, 0, 0))),
        },
        new("Sprinkler", "sprinkler", Hill, Icons.Sprinkler, "Waters everybody, on the hour.")
        {
            FusedFrom = 4, Price = 500_000, Height = 2.1f, Head = TurretHeads.Sprinkler, Shot = Shots.Steam(reach: 14 + Overshoot),
            Muzzle = new(0, 0.45f, 1.7f), Levels = [new(30, 16, 2, 14, 17)],
            Recoil = clip => clip.Scale("Kettle", (0, new Vector3(1.04f)), (0.3f, Vector3.One)).Turn("Valve", share => new(0, 60 * share, 0)),
        },
        new("Foghorn", "foghorn", Hill, Icons.Foghorn, "Says one word. Loudly.")
        {
            FusedFrom = 1, Price = 1_000_000, Height = 2.3f, Head = TurretHeads.Foghorn, Stand = TurretHeads.FoghornPost,
            Shot = Shots.SoundRings(15 + Overshoot), Levels = [new(60, 30, 2, 15, 20)],
            Recoil = clip => clip.Scale("Bell", (0, Vector3.One), (0.08f, new(1.08f, 1.08f, 1)), (0.3f, Vector3.One)),
        },
        new("Welder", "welder", Hill, Icons.Welder, "Joins what was never apart.")
        {
            FusedFrom = 2, Price = 2_500_000, Height = 2, Head = TurretHeads.Welder, Shot = Shots.Beam("Welder", isCold: true),
            Muzzle = new(0.3f, -0.12f, 1.9f), Levels = [new(120, 55, 2, 16, 24)],
            Recoil = clip => clip.Scale("Flame", (0, new Vector3(1.75f)), (0.3f, Vector3.One)),
        },
        new("Slingshot", "sling", High, Icons.Slingshot, "Large stones, thrown with care.")
        {
            FusedFrom = 3, Price = 4_500_000, Height = 2.1f, Head = TurretHeads.Slingshot, Stand = TurretHeads.SlingshotStones, Shot = Shots.Stones(),
            Muzzle = new(0, 0.9f, 0.6f), Levels = [new(240, 100, 2, 17, 29)],
            Recoil = clip => clip.Move("Pouch", (0, new(0, 0, -0.5f)), (0.05f, new(0, 0, 0.5f)), (0.1f, new(0, 0, -0.1f)), (0.3f, default)),
        },
        new("Arc lamp", "arclamp", High, Icons.ArcLamp, "Do not touch. Not even for luck.")
        {
            FusedFrom = 1, Price = 7_000_000, Height = 2.9f, Head = TurretHeads.ArcLamp, Shot = Shots.Lightning(), Muzzle = default,
            Levels = [new(480, 180, 3, 18, 34)],
            Recoil = clip => clip.Scale("Ball", (0, new Vector3(1.24f)), (0.3f, Vector3.One)),
        },
        new("Thresher", "thresher", High, Icons.Thresher, "Turns, rattles, means well.")
        {
            FusedFrom = 2, Height = 1.85f, Head = TurretHeads.Thresher, Shot = Shots.Nails("Thresher"), Muzzle = new(0, -0.2f, 2),
            Levels = [new(1_050, 330, 3, 19, 41)],
            Recoil = clip => clip.Turn("Reel", share => new(120 * share, 0, 0)).Move("Barrels", (0, default), (0.05f, new(0, 0, -0.16f)), (0.2f, default)),
        },
        new("Searchlight", "search", Sea, Icons.Searchlight, "Finds them, and keeps finding.")
        {
            FusedFrom = 3, Height = 2.65f, Head = TurretHeads.Searchlight, Stand = TurretHeads.SearchlightFork, Shot = Shots.Beam("Searchlight"),
            Muzzle = new(0, 0, 0.7f), Levels = [new(2_300, 600, 3, 20, 50)],
            Recoil = clip => clip.Move("Shutter", (0, default), (0.15f, new(0.9f, 0, 0)), (0.3f, new(0.9f, 0, 0))),
        },
        new("Sunlamp", "sunlamp", Sea, Icons.Sunlamp, "Noon, at any hour.")
        {
            FusedFrom = 1, Height = 2.55f, Head = TurretHeads.Sunlamp, Stand = TurretHeads.SunlampStalk, Shot = Shots.Beam("Sunlamp"),
            Muzzle = new(0, 0, 0.25f), Levels = [new(5_000, 1_100, 3, 22, 59)],
            Recoil = clip => clip.Scale("Petals", (0, Vector3.One), (0.12f, new(1.1f, 1.1f, 1)), (0.3f, Vector3.One)),
        },
        new("Lamp core", "core", Core, Icons.Turret, "") { Height = 2 },
    ];

    private static Row LampRow => new("Great lamp", "greatlamp", Sea, Icons.GreatLamp, "There is only one. The sea knows it.")
    {
        Height = 3.5f, Head = TurretHeads.GreatLamp, Shot = Shots.Beam("great lamp", 0.3f, 1.5f, reach: 40 + Overshoot),
        Levels = [new(11_000, 2_500, 4, 40, 0)],
    };

    private static Row RiveterRow => new("Riveter", "riveter", "Rust", Icons.Turret, "")
    {
        Height = 1.7f, Head = TurretHeads.Riveter, Shot = Shots.Nails("Riveter"), Muzzle = new(0, -0.1f, 1.9f), Levels = [new(0, 1, 1, 14, 0)],
        Recoil = clip => clip.Move("Barrel", (0, default), (0.05f, new(0, 0, -0.4f)), (0.3f, default)),
    };
}
