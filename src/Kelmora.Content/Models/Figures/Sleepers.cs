/*
 * Builds the bodies of sleepers from simple shapes fixed to bones. Each Make method returns a
 * FigureMaker that is not built yet: SleeperTemplates bakes it for the horde, while the public
 * methods pass it to Build, which adds a controller from SleeperMoves. Figures with the same gait
 * share one controller. The order of Nightclothes matters, because the dyes in SleeperTemplates
 * are worked out from its first two colours.
 */
using Kelmora.Engine.Animation;

namespace Kelmora.Content.Models;

/// <summary>
/// The figures of sleepers: pale, dusty, lopsided, with something from the bedroom. None of them has a light.
/// </summary>
public static class Sleepers
{
    /// <summary>The colours of nightclothes. A crowd wears all of them.</summary>
    public static readonly Color[] Nightclothes = [Color.Hex(0xD6CEBF), Color.Hex(0xA896B4), Color.Hex(0xC99D96)];

    internal static readonly Color Skin = Color.Hex(0xA6AC90);
    internal static readonly Color Pillow = Color.Hex(0xEDE7DA);
    internal static readonly Color Slate = Color.Hex(0x4E5663);
    internal static readonly Color Rags = Color.Hex(0x6A5B52);
    internal static readonly Color Leaf = Color.Hex(0x4F7A3A);

    /// <summary>
    /// Filled by Build when a gait is first needed, and kept from then on, so the clips of a gait
    /// are made once for this class.
    /// </summary>
    private static readonly Dictionary<Gait, AnimatorController> Moves = [];

    /// <summary>
    /// The gait and scale of each kind are written again in SleeperTemplates.Kinds. Change both
    /// together, or baked figures will differ from these in size or step.
    /// </summary>
    public static SceneObject Walker(int seed) => Build("Walker", MakeWalker(seed), Gait.Sleepwalker);
    public static SceneObject Runner(int seed) => Build("Runner", MakeRunner(seed), Gait.Sleeprunner);
    public static SceneObject Bloomer(int seed) => Build("Bloomer", MakeBloomer(seed), Gait.Burdened);
    public static SceneObject Crawler(int seed) => Build("Crawler", MakeCrawler(seed), Gait.Crawler);
    public static SceneObject Brute(int seed) => Build("Brute", MakeBrute(seed), Gait.Lumberer, 1.2f);
    public static SceneObject Husk(int seed) => Build("Husk", MakeHusk(seed), Gait.Husk, 1.2f);

    internal static FigureMaker MakeWalker(int seed)
    {
        // The cap is one or two colours further on than the shirt, so they never match, and seeds
        // 0 to 5 give all six pairs. Seed 4 gives shirt 1 and cap (4 + 1 + 1) % 3 = 0.
        // SleeperTemplates passes multiples of 6, which always give shirt 0 and cap 1, the colours
        // that its dyes start from. A negative seed can give an index below zero.
        var cloth = Nightclothes[seed % 3];
        var cap = Nightclothes[(seed + 1 + seed / 3 % 2) % 3];
        var figure = new FigureMaker(seed, 0.08f).Body(new(Skin, cloth, cloth * 0.97f, cloth * 0.9f, Rags) { IsAsleep = true, Dye = 1 });
        // The shirt hangs half down to the knees.
        figure.Dyed(1).On(Bone.Hips).With(cloth * 0.97f).Column(new Vector3(0, -0.26f, 0), 6, 0.36f, 0.31f, 0.28f);
        // The brim and the bobble are set to dye 0, apart from the two groups of cloth, and are
        // pillow white for every seed.
        figure.Dyed(0).On(Bone.Head).With(Pillow).Column(new Vector3(0, 0.36f, 0), 6, 0.32f, 0.31f, 0.08f);
        figure.Dyed(2).On(Bone.Head).With(cap).Column(new Vector3(0, 0.42f, 0), 6, 0.28f, 0.16f, 0.2f);
        // The end of the cap has a bone of its own, so that it can swing apart from the head.
        figure.On(Bone.Tail).With(cap).Column(new Vector3(0, 0.06f, 0.06f), 5, 0.15f, 0.05f, 0.48f);
        figure.Dyed(0).On(Bone.Tail).With(Pillow).Ball(new Vector3(0, 0.62f, 0.06f), new Vector3(0.14f));
        return figure;
    }

    /// <summary>A runner in a vest and sports socks.</summary>
    internal static FigureMaker MakeRunner(int seed)
    {
        Color vest = Color.Hex(0xD9CE93), orange = Color.Hex(0xD9823B);
        var figure = new FigureMaker(seed, 0.08f).Body(new(Skin, vest, Skin, Slate, Rags) { IsAsleep = true }, new(0.46f, 0.66f, 0.32f));
        figure.On(Bone.Hips).With(Slate).Box(new Vector3(0, 0.02f, 0), new Vector3(0.46f, 0.2f, 0.32f));
        // Steps of 2 go from the left knee to the right one and pass over the right leg, which
        // lies between them in the order of bones. The orange band is 0.23 wide around a sock of
        // 0.21, so that their faces don't lie in one plane and flicker.
        for (var knee = Bone.LeftKnee; knee <= Bone.RightKnee; knee += 2)
            figure.On(knee).With(Pillow).Box(new Vector3(0, -0.21f, 0), new Vector3(0.21f, 0.26f, 0.22f))
                .With(orange).Box(new Vector3(0, -0.1f, 0), new Vector3(0.23f, 0.07f, 0.24f));
        figure.On(Bone.Head).With(Rags).Box(new Vector3(0, 0.46f, -0.02f), new Vector3(0.5f, 0.16f, 0.48f), 0.05f)
            .With(orange).Box(new Vector3(0, 0.36f, 0), new Vector3(0.51f, 0.09f, 0.49f));
        return figure;
    }

    /// <summary>An overgrown sleeper: a bush with three flowers.</summary>
    internal static FigureMaker MakeBloomer(int seed)
    {
        Color bloom = Color.Hex(0x9468C9), pollen = Color.Hex(0xF2D65C);
        var figure = new FigureMaker(seed, 0.08f).Body(new(Skin, Rags, Leaf, Rags * 0.9f, Rags * 0.8f) { IsAsleep = true });
        figure.On(Bone.Chest).With(Leaf).Ball(new Vector3(0, 0.42f, -0.34f), new Vector3(0.62f, 0.6f, 0.44f), 0, 0.14f);
        for (var flower = 0; flower < 3; flower++)
        {
            var shapes = figure.On(Bone.Chest);
            // With flower - 1 as -1, 0 and 1, the flowers stand at -0.5, 0 and 0.5. The outer two
            // roll in opposite directions, and the middle one stands 0.24 higher without a roll.
            shapes.At(new Vector3((flower - 1) * 0.5f, flower == 1 ? 1.16f : 0.92f, -0.42f), pitch: 26, roll: (flower - 1) * -22);
            shapes.With(bloom).Column(default, 6, 0.2f, 0.33f, 0.1f).With(pollen).Box(new Vector3(0, 0.12f, 0), new Vector3(0.17f, 0.1f, 0.17f));
        }
        return figure;
    }

    /// <summary>A sleeper who crawls below a patchwork blanket.</summary>
    internal static FigureMaker MakeCrawler(int seed)
    {
        Color[] patches = [Nightclothes[2], Nightclothes[0], Nightclothes[1], Pillow, Color.Hex(0x7F8699)];
        const float width = 1.45f, length = 1.9f, height = 0.72f;
        var random = new Random(seed);
        // There is no call of Body here: the blanket, a head and two arms are the whole figure.
        var figure = new FigureMaker(seed, 0.06f);
        var shapes = figure.On(Bone.Hips);
        for (var column = 0; column < 4; column++)
            for (var row = 0; row < 5; row++)
            {
                // Corners depend on the grid alone, so neighbouring patches meet without gaps.
                // Both triangles of a patch run the same way round, so that they face the same
                // side.
                var (a, b) = (Corner(column, row), Corner(column + 1, row));
                var (c, d) = (Corner(column + 1, row + 1), Corner(column, row + 1));
                // A step to the next column adds 1 to 3 to the sum, and a step to the next row 2
                // to 4. Neither is a multiple of 5, so patches that share an edge never share a
                // colour. That holds for five patches, but not for four.
                shapes.With(patches[(column * 2 + row * 3 + random.Next(2)) % patches.Length]).Triangle(a, d, c).Triangle(a, c, b);
            }
        figure.On(Bone.Head).With(Skin).Box(new Vector3(0, 0.25f, 0), new Vector3(0.46f, 0.48f, 0.44f), 0.12f)
            .With(Rags).Box(new Vector3(0, 0.46f, -0.03f), new Vector3(0.5f, 0.14f, 0.46f));
        for (var arm = Bone.LeftArm; arm <= Bone.RightArm; arm += 2)
        {
            figure.On(arm).With(Skin).Box(new Vector3(0, -0.14f, 0), new Vector3(0.16f, 0.38f, 0.16f));
            // The bone after an arm is its elbow, in the order that Skeleton lists them.
            figure.On(arm + 1).With(Skin).Box(new Vector3(0, -0.12f, 0), new Vector3(0.15f, 0.3f, 0.15f)).Box(new Vector3(0, -0.34f, 0), new Vector3(0.2f));
        }
        return figure;

        Vector3 Corner(int column, int row)
        {
            var (x, z) = (column / 4f * 2 - 1, row / 5f * 2 - 1);
            // x and z run from -1 to 1 across the blanket. The height falls to a quarter at the
            // sides and to 0.45 at the ends, so a corner keeps 0.72 * 0.25 * 0.45 = 0.081 and lies
            // at -0.279 from the hips. Without Abs, the cube would raise the end where z is
            // negative.
            var arch = height * (1 - 0.75f * x * x) * (1 - 0.55f * MathF.Pow(MathF.Abs(z), 3));
            return new(x * width / 2, arch - 0.36f, z * length / 2 + 0.02f);
        }
    }

    /// <summary>A broad sleeper who carries a mattress.</summary>
    internal static FigureMaker MakeBrute(int seed)
    {
        // The first colour is used for every seed, because the first group of dyes is worked out
        // from it.
        var linen = Nightclothes[0];
        var figure = new FigureMaker(seed, 0.06f).Body(new(Skin, Slate, Slate * 1.1f, Rags, Rags * 0.8f) { IsAsleep = true }, new(0.95f, 0.95f, 0.56f));
        // The mattress is no wider than the room that the sleeper takes up, or a crowd would look like one heap.
        figure.Dyed(1).On(Bone.Chest).With(linen).Box(new Vector3(0, 0.5f, -0.44f), new Vector3(1.02f, 1.85f, 0.24f), 0.08f);
        // The stripes are longer and thicker than the mattress, 1.87 to 1.85 and 0.27 to 0.24, so
        // they show on its faces instead of sinking in.
        var shapes = figure.Dyed(0).On(Bone.Chest);
        for (var band = -1; band <= 1; band += 2)
            shapes.With(Nightclothes[1]).Box(new Vector3(band * 0.26f, 0.5f, -0.44f), new Vector3(0.12f, 1.87f, 0.27f));
        shapes.With(Rags).Box(new Vector3(0, 0.24f, 0.02f), new Vector3(1.02f, 0.09f, 0.62f));
        figure.On(Bone.Head).With(Pillow).Box(new Vector3(0, 0.6f, 0), new Vector3(0.8f, 0.22f, 0.6f), 0.08f);
        return figure;
    }

    /// <summary>A sleeper with bark for skin and a bird's nest for a hat.</summary>
    internal static FigureMaker MakeHusk(int seed)
    {
        Color birch = Color.Hex(0xD3CCBC), band = Color.Hex(0x4A443C), bird = Color.Hex(0xB5563A), bark = Color.Hex(0x6B5540);
        // The seed goes only to the FigureMaker, so it changes none of the colours or sizes given
        // here.
        var figure = new FigureMaker(seed, 0.08f).Body(new(birch, birch, birch, birch * 0.95f, band) { IsAsleep = true }, new(0.7f, 0.8f, 0.46f));
        figure.On(Bone.Chest).With(band).Box(new Vector3(0, 0.3f, 0), new Vector3(0.78f, 0.05f, 0.52f))
            .Box(new Vector3(0.03f, 0.58f, 0), new Vector3(0.8f, 0.04f, 0.53f))
            .With(Color.Hex(0x7F9A4E)).Ball(new Vector3(-0.4f, 0.78f, 0), new Vector3(0.28f, 0.14f, 0.26f));
        figure.On(Bone.Head).With(bark).Column(new Vector3(0, 0.42f, 0), 8, 0.28f, 0.46f, 0.2f).With(band)
            .Column(new Vector3(0, 0.62f, 0), 8, 0.4f, 0.34f, 0.03f)
            .With(bird).Ball(new Vector3(0.05f, 0.74f, 0.06f), new Vector3(0.15f, 0.14f, 0.19f));
        figure.On(Bone.RightArm).With(bark).Box(new Vector3(0.3f, 0.12f, 0), new Vector3(0.6f, 0.05f, 0.05f)).With(Leaf)
            .Box(new Vector3(0.62f, 0.16f, 0), new Vector3(0.26f, 0.06f, 0.2f));
        return figure;
    }

    private static SceneObject Build(string name, FigureMaker figure, Gait gait, float scale = 1)
    {
        // The controller takes the name of the first figure built with its gait, and later figures
        // get that same controller whatever their own name or scale.
        if (!Moves.TryGetValue(gait, out var moves))
            Moves.Add(gait, moves = SleeperMoves.Make(name, gait));
        return figure.Build(name, moves, scale);
    }
}
