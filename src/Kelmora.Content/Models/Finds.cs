using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>
/// Models of things that are found in the land. Piles are made of parts, which disappear one after another.
/// </summary>
internal static class Finds
{
    private const int Stacks = 7;

    private static readonly Color Paper = Color.Hex(0xEFE6CF);
    private static readonly Color PaleShell = Color.Hex(0xF0D9C6);
    private static readonly Color DarkShell = Color.Hex(0xD79C86);

    private static readonly Mesh[] Coins = MakeCoins();
    private static readonly Mesh[] Stones = MakeStones();
    private static readonly Mesh[] Ribs = MakeRibs();

    /// <summary>A pile of coins: six stacks around a seventh.</summary>
    public static void CoinPile(SceneObject owner) => PutAround(owner, Coins, 0.42f);

    public static void GemPile(SceneObject owner) => PutAround(owner, Stones, 0.4f);

    /// <summary>A shell with five ribs.</summary>
    public static void Shell(SceneObject owner)
    {
        for (var i = 0; i < 5; i++)
            owner.Put(Ribs[i % 2], new(0, 0.06f, -0.3f), (i - 2) * 27, pitch: -12);
    }

    /// <summary>An open book with a red ribbon, on a crate.</summary>
    public static ModelMaker Journal() => new ModelMaker(410) { Variation = 0.05f }
        .With(Paint.Wood).Box(new(0, 0.3f, 0), new(0.9f, 0.6f, 0.7f), 0.03f)
        .With(Paint.DarkWood).Box(new(0, 0.63f, 0), new(0.98f, 0.06f, 0.7f))
        .At(new(-0.22f, 0.7f, 0), roll: 9).With(Paper).Box(default, new(0.44f, 0.08f, 0.6f))
        .At(new(0.22f, 0.7f, 0), roll: -9).Box(default, new(0.44f, 0.08f, 0.6f)).At(default)
        .With(Paint.Red).Box(new(0.02f, 0.75f, -0.1f), new(0.06f, 0.03f, 0.66f));

    /// <summary>A blue roll beside another one.</summary>
    public static ModelMaker Blueprint()
    {
        var rolls = new ModelMaker(420) { Variation = 0.06f };
        for (var i = 0; i < 2; i++)
        {
            rolls.At(new(i * 0.34f - 0.17f, 0.18f + i * 0.04f, -0.55f), yaw: i * 8 - 4, pitch: 90);
            rolls.With(i == 0 ? Paint.Navy : Color.Hex(0x3F6C9C)).Column(default, 7, 0.17f, 0.17f, 1.1f + i * 0.2f);
            rolls.With(Paint.Red).Column(new(0, 0.5f, 0), 7, 0.185f, 0.185f, 0.12f);
        }
        return rolls.At(default);
    }

    /// <summary>Three rockets in a box.</summary>
    public static ModelMaker Fireworks()
    {
        var box = new ModelMaker(421) { Variation = 0.06f };
        box.With(Paint.Wood).Box(new(0, 0.2f, 0), new(0.95f, 0.4f, 0.6f), 0.02f);
        for (var i = 0; i < 3; i++)
        {
            box.At(new((i - 1) * 0.28f, 0.35f, 0), roll: (1 - i) * 7);
            box.With(i == 1 ? Paint.Navy : Paint.Red).Column(default, 6, 0.11f, 0.11f, 0.5f);
            box.With(Paint.White).Column(new(0, 0.5f, 0), 6, 0.15f, 0, 0.24f);
        }
        return box.At(default);
    }

    /// <summary>Six red balls in a green box.</summary>
    public static ModelMaker Grenades()
    {
        var box = new ModelMaker(422) { Variation = 0.06f };
        box.With(Color.Hex(0x55704A)).Box(new(0, 0.2f, 0), new(1.15f, 0.4f, 0.85f), 0.02f);
        for (var i = 0; i < 6; i++)
        {
            var place = new Vector3((i % 3 - 1) * 0.34f, 0.44f, (i / 3 - 0.5f) * 0.36f);
            box.With(Paint.Red).Ball(place, new(0.16f)).With(Paint.Iron).Box(place + new Vector3(0, 0.18f, 0), new(0.08f, 0.1f, 0.08f));
        }
        return box;
    }

    /// <summary>A green cupboard with a coin on top.</summary>
    public static ModelMaker CashMachine()
    {
        var machine = new ModelMaker(423) { Variation = 0.05f };
        machine.With(Paint.Verdigris).Box(new(0, 1, 0), new(1.15f, 2, 0.9f), 0.06f);
        machine.With(Paint.Iron).Box(new(0, 1.35f, 0.44f), new(0.82f, 0.56f, 0.08f)).Box(new(0, 0.72f, 0.46f), new(0.7f, 0.1f, 0.08f));
        machine.Lamp(new(0, 1.42f, 0.49f), new(0.62f, 0.3f, 0.02f));
        machine.With(Paint.Gold).At(new(0, 2.28f, 0.07f), pitch: -90).Column(default, 8, 0.36f, 0.36f, 0.14f);
        return machine.At(default);
    }

    /// <summary>A red barrel with a white band.</summary>
    public static ModelMaker RedBarrel() => new ModelMaker(424) { Variation = 0.06f }
        .With(Paint.Red).Column(default, 8, 0.46f, 0.46f, 1.1f)
        .With(Paint.White).Column(new(0, 0.4f, 0), 8, 0.485f, 0.485f, 0.26f)
        .With(Paint.Iron).Column(new(0, 1.08f, 0), 8, 0.38f, 0.38f, 0.06f);

    /// <summary>The burnt ground after an explosion.</summary>
    public static ModelMaker Scorch(float size)
    {
        var rest = new ModelMaker(425) { Variation = 0.1f };
        rest.With(Color.Hex(0x3A3536)).Column(new(0, -0.12f, 0), 9, size, size * 0.8f, 0.16f);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.3f);
            rest.With(i % 2 == 0 ? Palette.Rust : Color.Hex(0x54504C)).At(new(sin * size * 0.7f, 0.1f, cos * size * 0.7f), i * 50, 20)
                .Box(default, new(0.3f, 0.16f, 0.2f));
        }
        return rest.At(default);
    }

    /// <summary>A star of leaves.</summary>
    public static ModelMaker BloomLeaves()
    {
        var leaves = new ModelMaker(426) { Variation = 0.08f };
        for (var i = 0; i < 7; i++)
        {
            leaves.At(default, i * 360 / 7f, -14);
            leaves.With(Color.Hex(i % 2 == 0 ? 0x6A9A4Au : 0x4F7A3Au)).Triangle(new(-0.5f, 0.2f, 0.8f), new(0, 0.3f, 2.2f), new(0.5f, 0.2f, 0.8f))
                .Triangle(new(-0.5f, 0.2f, 0.8f), new(0.5f, 0.2f, 0.8f), new(0, 0.26f, 0));
        }
        return leaves.At(default);
    }

    /// <summary>Violet buds around a yellow eye.</summary>
    public static ModelMaker BloomBuds()
    {
        var buds = new ModelMaker(427) { Variation = 0.12f };
        var violet = Color.Hex(0x9468C9);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            buds.With(violet * (0.9f + i % 3 * 0.1f)).Ball(new(sin * 0.55f, 0.65f + i % 2 * 0.3f, cos * 0.55f), new(0.34f, 0.42f, 0.34f));
        }
        return buds.With(violet).Ball(new(0, 1.1f, 0), new(0.4f, 0.46f, 0.4f)).With(Color.Hex(0xF2D65C)).Ball(new(0, 1.5f, 0.1f), new(0.2f));
    }

    /// <summary>Where the fuse of the rock fall is lit, and the charge to which it leads.</summary>
    public static readonly Vector3 FuseStart = new(0.25f, 0.1f, -1.95f), FuseEnd = new(1.33f, 1.6f, -0.9f);

    /// <summary>Stones that came down across a way, with a charge between them.</summary>
    public static ModelMaker RockFall()
    {
        var rocks = Stony(411, 11, 1);
        rocks.With(Paint.Red).Box(new(1.2f, 1.3f, -0.9f), new(0.18f, 0.5f, 0.18f)).Box(new(1.45f, 1.28f, -0.9f), new(0.18f, 0.5f, 0.18f));
        // The fuse leads from the ground up to the charge.
        rocks.At((FuseStart + FuseEnd) / 2, yaw: 46, pitch: -45).With(Palette.Held * 0.5f).Box(default, new(0.07f, 0.07f, Vector3.Distance(FuseStart, FuseEnd)));
        return rocks.At(default);
    }

    /// <summary>What is left of the rock fall, on both sides of the way.</summary>
    public static ModelMaker Gravel()
    {
        var gravel = new ModelMaker(428) { Variation = 0.1f };
        for (var i = 0; i < 14; i++)
        {
            var side = i % 2 == 0 ? 1 : -1;
            gravel.With(Color.Hex(0x7C7A72) * (0.85f + i % 4 * 0.08f)).Ball(new(side * (2 + i % 5 * 0.35f), 0.1f, i * 0.31f - 2), new(0.2f + i % 3 * 0.12f));
        }
        return gravel;
    }

    private static ModelMaker Stony(int seed, int count, float size)
    {
        var rocks = new ModelMaker(seed) { Variation = 0.1f };
        for (var i = 0; i < count; i++)
            rocks.With(Color.Hex(0x7C7A72) * (0.85f + i % 4 * 0.08f))
                .Ball(new((i - count / 2) * 0.62f, 0.45f + i % 3 * 0.35f, i % 4 * 0.4f - 0.6f),
                    new Vector3(0.7f + i % 3 * 0.2f, 0.6f + i % 2 * 0.3f, 0.7f) * size);
        return rocks;
    }

    private static void PutAround(SceneObject owner, Mesh[] kinds, float distance)
    {
        for (var i = 0; i < Stacks; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / (Stacks - 1));
            owner.Put(kinds[i % kinds.Length], i == Stacks - 1 ? default : new(sin * distance, 0, cos * distance), i * 40);
        }
    }

    /// <summary>Adds a shared mesh below an object.</summary>
    private static void Put(this SceneObject owner, Mesh mesh, Vector3 place, float yaw, float pitch = 0)
    {
        var part = owner.Joint(mesh.Name, place, yaw, pitch);
        part.Add(new MeshFilter { Mesh = mesh });
        part.Add(new MeshRenderer { Materials = Surfaces.Lit });
    }

    private static Mesh[] MakeCoins()
    {
        var stacks = new Mesh[3];
        for (var i = 0; i < stacks.Length; i++)
        {
            var stack = new ModelMaker(430 + i) { Variation = 0.08f };
            for (var coin = 0; coin <= i; coin++)
                stack.With(Paint.Gold * (coin % 2 == 0 ? 1 : 0.88f)).Column(new(coin % 2 * 0.04f, coin * 0.12f, 0), 6, 0.24f, 0.22f, 0.12f, coin * 20);
            stacks[i] = stack.Build("Coins");
        }
        return stacks;
    }

    private static Mesh[] MakeStones()
    {
        var stones = new Mesh[2];
        for (var i = 0; i < stones.Length; i++)
            stones[i] = new ModelMaker(440 + i) { Variation = 0.14f }.With(i == 0 ? Paint.Gem : Color.Hex(0x8FE3F5), glows: true)
                .Ball(new(0, 0.2f + i * 0.06f, 0), new(0.22f, 0.28f + i * 0.08f, 0.22f)).Build("Gem");
        return stones;
    }

    private static Mesh[] MakeRibs()
    {
        var ribs = new Mesh[2];
        for (var i = 0; i < ribs.Length; i++)
            ribs[i] = new ModelMaker(450 + i) { Variation = 0.05f }.With(i == 0 ? PaleShell : DarkShell)
                .Box(new(0, 0.05f, 0.36f), new(0.2f, 0.12f, 0.72f), 0.03f).Build("Rib");
        return ribs;
    }
}
