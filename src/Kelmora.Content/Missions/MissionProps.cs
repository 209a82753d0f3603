using Kelmora.Content.Models;

namespace Kelmora.Content.Missions;

/// <summary>Small things that a mission is about, low enough to be looked down on.</summary>
internal static class MissionProps
{
    private static readonly Color Paper = Color.Hex(0xEFE6CF);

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
}
