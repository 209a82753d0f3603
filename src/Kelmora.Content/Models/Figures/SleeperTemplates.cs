using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Content.Models;

/// <summary>Makes the figures that the horde draws by the thousand: baked, and dyed in many colours by the shader.</summary>
public static class SleeperTemplates
{
    private static readonly Dictionary<string, (Func<int, FigureMaker> Make, Gait Gait, float Scale)> Kinds = new()
    {
        ["Walker"] = (Sleepers.MakeWalker, Gait.Sleepwalker, 1),
        ["Runner"] = (Sleepers.MakeRunner, Gait.Sleeprunner, 1),
        ["Bloomer"] = (Sleepers.MakeBloomer, Gait.Burdened, 1),
        ["Crawler"] = (Sleepers.MakeCrawler, Gait.Crawler, 1),
        ["Brute"] = (Sleepers.MakeBrute, Gait.Lumberer, 1.2f),
        ["Husk"] = (Sleepers.MakeHusk, Gait.Husk, 1.2f),
    };

    // Baked figures are kept, so that they are ready when the game is started again.
    private static readonly Dictionary<(string Kind, int Look, float WalkSpeed, float Speed), AnimationBundle> Baked = [];
    private static readonly Dictionary<Gait, AnimationClip[]> Clips = [];

    /// <summary>Makes a kind of the horde by its name. The steps of its feet fit the speeds of the type.</summary>
    public static EZombie Make(string kind, ZombieType type, int look = 0)
    {
        var (walk, run) = (type.Configuration.WalkSpeed, type.Configuration.Speed);
        if (!Baked.TryGetValue((kind, look, walk, run), out var bundle))
        {
            var (make, gait, scale) = Kinds[kind];
            var figure = make(look * 6).Build(kind, new AnimatorController(kind), scale);
            bundle = Baked.TryGetValue((kind, 0, walk, run), out var first) ? BundleMaker.MakeAlike(first, figure)
                : BundleMaker.Make(kind, figure, ClipsFor(gait, scale, type.Configuration));
            Baked.Add((kind, look, walk, run), bundle);
        }
        var template = new SceneObject(kind);
        var body = template.Add<MeshRenderer>();
        body.Mesh = bundle.BakedMeshes[0];
        body.Material = MaterialFor(bundle);
        return (EZombie)template.Add(new EZombie { AnimationBundle = bundle, Renderer = body, Type = type });
    }

    private static (AnimationClip Clip, float Seconds)[] ClipsFor(Gait gait, float scale, ZombieConfiguration numbers)
    {
        if (!Clips.TryGetValue(gait, out var clips))
            Clips.Add(gait, clips = SleeperMoves.MakeClips(gait));
        return Array.ConvertAll(clips, clip => (clip, clip.Name switch
        {
            "Walk" => clip.Stride * scale / MathF.Max(numbers.WalkSpeed, 0.1f),
            "Run" => clip.Stride * scale / MathF.Max(numbers.Speed, 0.1f),
            _ => clip.Length,
        }));
    }

    private static Material MaterialFor(AnimationBundle bundle)
    {
        var material = new Material("Lit") { Name = bundle.Name, Queue = Surfaces.FigureQueue };
        material.SetKeyword("BAKED", true);
        bundle.ApplyTo(material.Properties);
        // For each of the two groups of cloth, the factors that turn its first colour into the others.
        Span<Vector4> dyes = stackalloc Vector4[6];
        for (var i = 0; i < 3; i++)
        {
            dyes[i] = Ratio(Sleepers.Nightclothes[i], Sleepers.Nightclothes[0]);
            dyes[3 + i] = Ratio(Sleepers.Nightclothes[(i + 1) % 3], Sleepers.Nightclothes[1]);
        }
        material.SetVectorArray("_Dyes", dyes);
        return material;

        static Vector4 Ratio(Color to, Color from) => new(to.R / from.R, to.G / from.G, to.B / from.B, 1);
    }
}
