using Kelmora.Content.Models;

namespace Kelmora.Content.Missions;

/// <summary>Small things that a mission is about, low enough to be looked down on.</summary>
internal static class MissionProps
{
    private static readonly Color Paper = Color.Hex(0xEFE6CF);

    /// <summary>An open book with a red ribbon, on a crate.</summary>
    public static ModelMaker Journal() => new ModelMaker(410) { Variation = 0.05f }
        .With(Color.Hex(0x8A6B47)).Box(new(0, 0.3f, 0), new(0.8f, 0.6f, 0.6f))
        .With(Paper).Box(new(-0.17f, 0.64f, 0), new(0.32f, 0.07f, 0.42f)).Box(new(0.17f, 0.64f, 0), new(0.32f, 0.07f, 0.42f))
        .With(Palette.Red).Box(new(0, 0.69f, -0.08f), new(0.05f, 0.03f, 0.5f));

    /// <summary>Stones that came down together, across a way.</summary>
    public static ModelMaker RockFall()
    {
        var rocks = new ModelMaker(411) { Variation = 0.1f };
        var stone = Color.Hex(0x7C7A72);
        for (var i = 0; i < 11; i++)
            rocks.With(stone * (0.85f + i % 4 * 0.08f)).Ball(new((i - 5) * 0.62f, 0.45f + i % 3 * 0.35f, i % 4 * 0.4f - 0.6f), new(0.7f + i % 3 * 0.2f, 0.6f + i % 2 * 0.3f, 0.7f));
        return rocks.With(Palette.Red).Box(new(1.2f, 1.3f, -0.9f), new(0.18f, 0.5f, 0.18f)).Box(new(1.45f, 1.28f, -0.9f), new(0.18f, 0.5f, 0.18f));
    }

    /// <summary>A wheel on a post, painted so that nobody turns it by mistake.</summary>
    public static ModelMaker Brake() => new ModelMaker(412) { Variation = 0.05f }
        .With(Palette.BaseMetal).Box(new(0, 0.5f, 0), new(0.2f, 1, 0.2f))
        .With(Palette.Danger).Box(new(0, 1.05f, 0), new(1, 0.12f, 0.12f)).Box(new(0, 1.05f, 0), new(0.12f, 1, 0.12f));

    /// <summary>An iron box with a red handle, and a lamp on top.</summary>
    public static ModelMaker MainSwitch() => new ModelMaker(417) { Variation = 0.04f }
        .With(Palette.BaseMetal).Box(new(0, 0.9f, 0), new(1, 1.4f, 0.5f)).Box(new(0, 0.1f, 0), new(1.2f, 0.2f, 0.7f))
        .With(Palette.Danger).Box(new(0.2f, 1.25f, 0.42f), new(0.16f, 0.7f, 0.16f))
        .With(Palette.Held, glows: true).Box(new(0, 1.7f, 0), new(0.24f, 0.2f, 0.24f));

    public static ModelMaker Bag() => new ModelMaker(413) { Variation = 0.05f }
        .With(Palette.Cream).Box(new(0, 0.3f, 0), new(0.9f, 0.55f, 0.45f))
        .With(Palette.Red).Box(new(0, 0.32f, -0.23f), new(0.36f, 0.12f, 0.03f)).Box(new(0, 0.32f, -0.23f), new(0.12f, 0.36f, 0.03f));

    public static ModelMaker Letters() => new ModelMaker(414) { Variation = 0.05f }
        .With(Palette.Red).Box(new(0, 0.75f, 0), new(0.6f, 0.8f, 0.5f)).Box(new(0, 0.2f, 0), new(0.14f, 0.4f, 0.14f))
        .With(Paper).Box(new(0.05f, 1.18f, -0.1f), new(0.4f, 0.12f, 0.3f));

    /// <summary>Stuck in the ground, and not lit yet.</summary>
    public static ModelMaker Flare() => new ModelMaker(415) { Variation = 0.05f }
        .With(Palette.Danger).Box(new(0, 0.45f, 0), new(0.16f, 0.9f, 0.16f)).With(Paper).Box(new(0, 0.95f, 0), new(0.2f, 0.12f, 0.2f));

    public static ModelMaker Bulb() => new ModelMaker(416) { Variation = 0.02f }
        .With(Palette.BaseMetal).Box(new(0, 0.25f, 0), new(0.5f, 0.5f, 0.5f)).With(Palette.Held, glows: true).Ball(new(0, 1, 0), new(0.62f));

    /// <summary>From the sand up to a deck, along z, with a rope on either side.</summary>
    public static ModelMaker Gangway()
    {
        const float length = 8.6f, width = 1.5f;
        var (plank, rope) = (Color.Hex(0xA38C68), Color.Hex(0x66503A));
        var way = new ModelMaker(417) { Variation = 0.08f };
        for (var z = 0.2f; z < length; z += 0.43f)
            way.With(plank).Box(new(0, 0, z), new(width, 0.1f, 0.38f));
        foreach (var side in (ReadOnlySpan<float>)[-width / 2, width / 2])
        {
            way.With(rope).Box(new(side, -0.1f, length / 2), new(0.14f, 0.2f, length)).Box(new(side, 0.95f, length / 2), new(0.06f, 0.06f, length));
            for (var z = 0.3f; z < length; z += 2)
                way.Box(new(side, 0.45f, z), new(0.1f, 1.05f, 0.1f));
        }
        return way;
    }
}
