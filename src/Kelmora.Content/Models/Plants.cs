using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>What has grown over the land since people left it.</summary>
public static class Plants
{
    private static readonly Color Bark = Color.Hex(0x5B4A3A);

    public static Mesh Pine(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.1f };
        var height = 4.5f + random.NextSingle() * 2.5f;
        maker.With(Bark).Column(default, 5, 0.22f, 0.12f, height * 0.4f);
        for (var layer = 0; layer < 3; layer++)
        {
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
        maker.With(Palette.Scrub).Ball(new Vector3(0, 0.3f, 0), new Vector3(0.8f, 0.55f, 0.7f), 0, 0.2f);
        maker.With(Palette.Grass).Ball(new Vector3(0.55f, 0.22f, 0.3f), new Vector3(0.5f, 0.4f, 0.5f), 0, 0.2f);
        return maker.Build("Bush");
    }

    public static Mesh Stone(int seed) => new ModelMaker(seed) { Variation = 0.08f }
        .With(Palette.Rock).Ball(new Vector3(0, 0.25f, 0), new Vector3(0.9f, 0.6f, 0.75f), 0, 0.22f).Build("Stone");
}
