using Kelmora.Engine.Animation;

namespace Kelmora.Content.Models;

/// <summary>Those who walk in their sleep: pale, dusty, lopsided, with something from the bedroom. None of them has a light.</summary>
public static class Sleepers
{
    private static readonly Dictionary<Gait, AnimatorController> Moves = [];

    private static readonly Color Skin = Color.Hex(0xA6AC90);
    private static readonly Color[] Nightclothes = [Color.Hex(0xD6CEBF), Color.Hex(0xA896B4), Color.Hex(0xC99D96)];
    private static readonly Color Pillow = Color.Hex(0xEDE7DA);
    private static readonly Color Slippers = Color.Hex(0x6A5B52);

    public static SceneObject Walker(int seed) => Build("Walker", MakeWalker(seed), Gait.Sleepwalker);

    public static SceneObject Runner(int seed) => Build("Runner", MakeWalker(seed), Gait.Sleeprunner);
    public static SceneObject Bloomer(int seed) => Build("Bloomer", MakeWalker(seed), Gait.Burdened);
    public static SceneObject Crawler(int seed) => Build("Crawler", MakeWalker(seed), Gait.Sleepwalker);
    public static SceneObject Brute(int seed) => Build("Brute", MakeWalker(seed), Gait.Lumberer, 1.2f);
    public static SceneObject Husk(int seed) => Build("Husk", MakeWalker(seed), Gait.Lumberer, 1.2f);

    internal static FigureMaker MakeWalker(int seed)
    {
        var cloth = Nightclothes[seed % 3];
        var cap = Nightclothes[(seed + 1 + seed / 3 % 2) % 3];
        var figure = new FigureMaker(seed, 0.08f).Body(new(Skin, cloth, cloth * 0.97f, cloth * 0.9f, Slippers) { IsAsleep = true });
        // The shirt hangs over the knees' half.
        figure.On(Bone.Hips).With(cloth * 0.97f).Column(new Vector3(0, -0.26f, 0), 6, 0.36f, 0.31f, 0.28f);
        figure.On(Bone.Head).With(Pillow).Column(new Vector3(0, 0.36f, 0), 6, 0.32f, 0.31f, 0.08f).With(cap).Column(new Vector3(0, 0.42f, 0), 6, 0.28f, 0.16f, 0.2f);
        var tail = figure.On(Bone.Tail).With(cap).Column(new Vector3(0, 0.06f, 0.06f), 5, 0.15f, 0.05f, 0.48f);
        tail.With(Pillow).Ball(new Vector3(0, 0.62f, 0.06f), new Vector3(0.14f));
        return figure;
    }

    private static SceneObject Build(string name, FigureMaker figure, Gait gait, float scale = 1)
    {
        if (!Moves.TryGetValue(gait, out var moves))
            Moves.Add(gait, moves = SleeperMoves.Make(name, gait));
        return figure.Build(name, moves, scale);
    }
}
