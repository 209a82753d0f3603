namespace Kelmora.Content.Models;

/// <summary>The striped tower in the middle of a base, one more storey for each level.</summary>
internal static class Beacons
{
    public const int Storeys = 5;

    private const float FootHeight = 0.7f;

    /// <summary>The height of the light on a tower with a number of storeys.</summary>
    public static float TopOf(int storeys) => FootHeight + storeys;

    public static ModelMaker Foot()
    {
        var foot = Start(60);
        foot.With(Paint.Iron).Column(default, 8, 1.7f, 1.45f, 0.4f).With(Paint.White).Column(new(0, 0.4f, 0), 8, 1.15f, 1, FootHeight - 0.4f);
        foot.With(Paint.Iron).Box(new(0, 0.55f, 1.12f), new(1.5f, 0.36f, 0.3f), 0.05f);
        return foot;
    }

    /// <summary>
    /// A storey of the tower. They are red and cream in turn, and each is a little narrower than the last.
    /// </summary>
    public static ModelMaker Storey(int number)
    {
        var radius = 0.82f - 0.09f * number;
        var storey = Start(61 + number);
        storey.With(number % 2 == 0 ? Paint.Red : Paint.White).Column(default, 8, radius, radius - 0.07f, 0.9f);
        storey.With(Paint.Iron).Column(new(0, 0.88f, 0), 8, radius + 0.06f, radius + 0.06f, 0.12f);
        return storey;
    }

    public static ModelMaker Light() => new ModelMaker(67) { Variation = 0.11f }.With(Palette.Held, glows: true).Ball(default, new(0.64f, 0.74f, 0.64f), 1);

    public static ModelMaker Cage()
    {
        var cage = Start(68);
        for (var bar = 0; bar < 3; bar++)
            cage.With(Paint.Brass).Box(Turn.Euler(0, bar * 120, 0).Rotate(new(0, 0.72f, 0.72f)), new(0.12f, 1.5f, 0.12f));
        return cage.With(Paint.Brass).Column(new(0, -0.04f, 0), 8, 0.86f, 0.8f, 0.1f);
    }

    /// <summary>The mast with its dead lamp, which lies folded until it is raised.</summary>
    public static ModelMaker Mast()
    {
        var mast = Start(69);
        mast.With(Palette.Rust).Column(default, 6, 0.3f, 0.2f, 2.6f).With(Paint.Iron).Column(new(0, 1.2f, 0), 6, 0.34f, 0.32f, 0.16f);
        return mast.With(Paint.Tin * 0.7f).Ball(new(0, 2.85f, 0), new(0.42f));
    }

    /// <summary>One of the small lamps that show the level.</summary>
    public static ModelMaker LevelLamp() => new ModelMaker(70) { Variation = 0 }.With(Color.White, glows: true).Box(default, new(0.2f, 0.2f, 0.1f));

    private static ModelMaker Start(int seed) => new(seed) { Variation = 0.04f };
}
