/*
 * Builds meshes of trees, shrubs, reeds and stones from the columns, balls and boxes of
 * ModelMaker. Most methods take a seed, and the same seed gives the same plant. Where a shape
 * varies in size or angle, a second Random with that seed supplies the numbers, apart from the one
 * inside the maker that shades triangles and dents balls. Numbers are drawn in sequence, so adding
 * or moving a draw changes the later ones and with them the look of existing seeds.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of what has grown over the land since people left it.</summary>
public static class Plants
{
    private static readonly Color Bark = Color.Hex(0x5B4A3A), PaleBark = Color.Hex(0xD3CCBC), DarkBark = Color.Hex(0x4A443C);
    private static readonly Color Leaf = Color.Hex(0x4F7A3A), Moss = Color.Hex(0x7F9A4E), Straw = Color.Hex(0xB8A468);

    public static Mesh Pine(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.1f };
        // The height lies between 4.5 and 7, and the trunk and the cones are fractions of it.
        var height = 4.5f + random.NextSingle() * 2.5f;
        maker.With(Bark).Column(default, 5, 0.22f, 0.12f, height * 0.4f);
        for (var layer = 0; layer < 3; layer++)
        {
            // The cones start at 0.2, 0.43 and 0.66 of the height and are 0.42 of it tall, so each
            // overlaps the next and the lowest hides the trunk's top at 0.4. The tip ends at 1.08
            // of the height: 5.4 for a height of 5.
            var low = height * (0.2f + layer * 0.23f);
            var radius = 1.5f - layer * 0.38f;
            maker.With(Color.Lerp(Palette.Forest, Palette.Scrub, layer * 0.35f))
                .Column(new Vector3(0, low, 0), 7, radius, 0.05f, height * 0.42f, random.NextSingle() * 50);
        }
        return maker.Build("Pine");
    }

    public static Mesh Broadleaf(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.1f };
        maker.With(Bark).Column(default, 6, 0.28f, 0.16f, 2.4f);
        for (var i = 0; i < 3; i++)
        {
            // The crowns are a third of a turn apart, plus up to one radian (57 degrees) each, so
            // neighbours in the loop stay at least 63 degrees apart.
            var angle = i * MathF.Tau / 3 + random.NextSingle();
            var at = new Vector3(MathF.Sin(angle) * 0.8f, 2.6f + i * 0.5f, MathF.Cos(angle) * 0.8f);
            maker.With(Color.Lerp(Palette.Scrub, Palette.Grass, random.NextSingle()))
                .Ball(at, new Vector3(1.25f, 1, 1.25f) * (1.1f - i * 0.12f), 1, 0.12f);
        }
        return maker.Build("Broadleaf");
    }

    public static Mesh Bush(int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.12f };
        // The ball reaches below zero, so the bush sits in the ground rather than on a point.
        maker.With(Palette.Scrub).Ball(new Vector3(0, 0.3f, 0), new Vector3(0.8f, 0.55f, 0.7f), 0, 0.2f);
        maker.With(Palette.Grass).Ball(new Vector3(0.55f, 0.22f, 0.3f), new Vector3(0.5f, 0.4f, 0.5f), 0, 0.2f);
        return maker.Build("Bush");
    }

    public static Mesh Stone(int seed) => new ModelMaker(seed) { Variation = 0.08f }
        .With(Palette.Rock).Ball(new Vector3(0, 0.25f, 0), new Vector3(0.9f, 0.6f, 0.75f), 0, 0.22f).Build("Stone");

    /// <summary>A birch: white and slim, in light groups.</summary>
    public static Mesh Birch(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.09f };
        var height = 5 + random.NextSingle() * 1.6f;
        // The lean is between -4 and 4 degrees. The place is not reset afterwards, so that bark
        // rings and leaves tilt along with the trunk.
        maker.At(default, roll: random.NextSingle() * 8 - 4);
        maker.With(PaleBark).Column(default, 5, 0.16f, 0.09f, height * 0.7f);
        // The rings are a little wider than the trunk at their heights and have the same five
        // sides, so they lie evenly around it.
        maker.With(DarkBark).Column(new(0, 0.9f, 0), 5, 0.165f, 0.16f, 0.16f).Column(new(0, 1.7f, 0), 5, 0.155f, 0.15f, 0.12f);
        // The crown covers about 0.39 to 0.93 of the height and so encloses the trunk's end at
        // 0.7.
        maker.With(Color.Lerp(Moss, Straw, 0.25f)).Ball(new(0, height * 0.66f, 0), new(1, height * 0.27f, 1), 1, 0.13f);
        maker.With(Moss).Ball(new(0.5f, height * 0.5f, 0.3f), new(0.8f, height * 0.14f, 0.7f), 0, 0.1f);
        return maker.Build("Birch");
    }

    /// <summary>A low, round tree with apples on it.</summary>
    public static Mesh FruitTree(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.1f };
        maker.With(Bark).Column(default, 5, 0.22f, 0.16f, 1.5f);
        maker.With(Leaf).Ball(new(0, 2.3f, 0), new(1.55f, 1.15f, 1.5f), 1, 0.12f);
        for (var apple = 0; apple < 6; apple++)
        {
            // A step of 2.4 radians is about 137.5 degrees, which spreads the apples around the
            // crown without lining them up. Their heights repeat as 2.1, 2.55 and 3.
            var (sin, cos) = MathF.SinCos(apple * 2.4f + random.NextSingle());
            maker.With(Paint.Red).Box(new(sin * 1.3f, 2.1f + apple % 3 * 0.45f, cos * 1.3f), new(0.34f));
        }
        // Two apples lie on the ground, at the same spots for every seed. They are red because the
        // loop's last colour is still set.
        maker.Box(new(1.1f, 0.12f, -0.8f), new(0.32f)).Box(new(-0.5f, 0.12f, -1.4f), new(0.32f));
        return maker.Build("Fruit tree");
    }

    /// <summary>A tree that was killed by salt or by a fire.</summary>
    public static Mesh DeadTree(int seed)
    {
        var random = new Random(seed);
        // Even seeds give the dark bark, odd ones a blend halfway to rock.
        var maker = new ModelMaker(seed) { Variation = 0.08f, Color = Color.Lerp(DarkBark, Palette.Rock, seed % 2 * 0.5f) };
        maker.Column(default, 5, 0.24f, 0.1f, 3.8f);
        for (var branch = 0; branch < 4; branch++)
        {
            // Higher branches are steeper and shorter: the tilt falls from 48 to 36 degrees, the
            // length from 1.9 to 1.15.
            maker.At(new(0, 1.5f + branch * 0.55f, 0), yaw: branch * 100 + random.NextSingle() * 40, pitch: 48 - branch * 4);
            maker.Column(default, 3, 0.1f, 0.02f, 1.9f - branch * 0.25f);
        }
        return maker.Build("Dead tree");
    }

    public static Mesh Reeds(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.14f };
        for (var blade = 0; blade < 9; blade++)
        {
            var (sin, cos) = MathF.SinCos(blade * 2.4f);
            // The square root keeps the blades evenly dense from the middle outward: blade 0 is at
            // 0, blade 4 at about 0.51, blade 8 at about 0.72.
            var away = 0.16f * MathF.Sqrt(blade) * 1.6f;
            // The yaw of 137 degrees follows the 2.4 radians above, so each blade leans away from
            // the middle. Change both together. The feet are 0.4 below zero to hide them.
            maker.At(new(sin * away, -0.4f, cos * away), yaw: blade * 137, pitch: 6 + random.NextSingle() * 12);
            maker.With(blade % 3 == 0 ? Moss : Leaf).Column(default, 3, 0.17f, 0.03f, 1.9f + random.NextSingle() * 0.8f);
            // Blades 0, 4 and 8 carry a head. It uses the blade's own place and so follows its
            // lean.
            if (blade % 4 == 0)
                maker.With(Bark).Column(new(0, 1.9f, 0), 4, 0.12f, 0.1f, 0.55f);
        }
        return maker.Build("Reeds");
    }

    /// <summary>Low, dry shrubs for windy places.</summary>
    public static Mesh Heath(int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.12f };
        maker.With(Color.Lerp(Straw, Palette.Scrub, 0.62f)).Ball(new(0, 0.1f, 0), new(0.95f, 0.38f, 0.8f), 0, 0.25f);
        maker.With(Color.Lerp(Palette.Rust, Palette.Scrub, 0.6f)).Ball(new(0.7f, 0.06f, 0.4f), new(0.6f, 0.34f, 0.5f), 0, 0.25f);
        return maker.Build("Heath");
    }

    /// <summary>Four units of a hedge that has grown out of shape.</summary>
    public static Mesh Hedge(int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.11f };
        // The two balls overlap around the middle, which makes them read as one hedge.
        maker.With(Leaf).Ball(new(-0.9f, 0.55f, 0), new(1.35f, 0.95f, 0.75f), 0, 0.16f);
        maker.With(Color.Lerp(Leaf, Palette.Scrub, 0.6f)).Ball(new(0.95f, 0.5f, 0.1f), new(1.4f, 0.85f, 0.7f), 0, 0.16f);
        return maker.Build("Hedge");
    }

    /// <summary>An old oak, as large as a house.</summary>
    public static Mesh Oak()
    {
        var maker = new ModelMaker(77) { Variation = 0.1f };
        maker.With(Bark).Column(new(0, -0.5f, 0), 7, 0.95f, 0.5f, 4.2f);
        // The blend depends on the height: the top crown at 6.9 takes about 0.69 of the leaf
        // colour, the one at 5.2 about 0.44.
        foreach (var (x, y, z, size) in ((float, float, float, float)[])[(0, 6.9f, 0, 2.7f), (2.5f, 5.3f, 0.6f, 2.1f), (-2.3f, 5.5f, 1.1f, 2.2f),
            (-0.3f, 5.2f, -2.3f, 2)])
            maker.With(Color.Lerp(Palette.Scrub, Leaf, y / 7 - 0.3f)).Ball(new(x, y, z), new(size, size * 0.74f, size), 1, 0.11f);

        // A swing hangs from one branch.
        maker.With(Bark).Box(new(3.2f, 2.2f, -0.1f), new(0.05f, 3.4f, 0.05f)).Box(new(4, 2.2f, -0.1f), new(0.05f, 3.4f, 0.05f));
        // The seat spans 3.1 to 4.1, just past the ropes at 3.2 and 4, and lies at their lower
        // ends.
        maker.With(Paint.Red).Box(new(3.6f, 0.55f, -0.1f), new(1, 0.1f, 0.4f));
        return maker.Build("Oak");
    }
}
