using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>What comes back to the coast as its lamps are lit. All of it floats, or hangs, at height 0.</summary>
public static class Bay
{
    private static readonly Color Hull = Palette.Navy;

    public static Mesh Buoy()
    {
        var maker = new ModelMaker(301) { Variation = 0.05f };
        maker.With(Palette.Red).Column(new(0, -0.5f, 0), 8, 0.9f, 0.75f, 1.1f);
        maker.With(Palette.White).Column(new(0, 0.6f, 0), 8, 0.75f, 0.35f, 0.35f);
        maker.With(Palette.Red).Column(new(0, 0.95f, 0), 4, 0.32f, 0.12f, 1.5f);
        maker.With(Palette.Held, glows: true).Ball(new(0, 2.6f, 0), new(0.26f));
        return maker.Build("Buoy");
    }

    public static Mesh FishingBoat(Color paint)
    {
        var maker = new ModelMaker(302) { Variation = 0.05f };
        maker.With(paint).Box(new(0, 0.25f, -0.3f), new(2.2f, 1.3f, 5), 0.15f);
        maker.At(new(0, 0, 2.2f), yaw: 45).With(paint).Box(new(0, 0.3f, 0), new(1.55f, 1.4f, 1.55f));
        maker.At(default).With(Palette.Cream).Box(new(0, 0.92f, -0.2f), new(1.9f, 0.08f, 4.6f));
        maker.With(Palette.White).Box(new(0, 1.7f, -1.3f), new(1.4f, 1.5f, 1.5f), 0.06f);
        maker.With(Palette.Held, glows: true).Box(new(0, 1.95f, -0.54f), new(1, 0.45f, 0.06f));
        maker.With(Palette.Rust).Column(new(0, 0.9f, 0.9f), 5, 0.09f, 0.05f, 3.6f);
        maker.With(Palette.Held, glows: true).Ball(new(0, 4.6f, 0.9f), new(0.16f));
        return maker.Build("Fishing boat");
    }

    /// <summary>White with a blue band, lit from end to end. She looks along z.</summary>
    public static Mesh Ferry()
    {
        var maker = new ModelMaker(303) { Variation = 0.04f };
        maker.With(Hull).Loft(Outline(0.86f, -1), Outline(0.94f, 0.8f));
        maker.With(Palette.Squad).Loft(Outline(0.94f, 0.8f), Outline(0.96f, 1.4f));
        maker.With(Palette.White).Loft(Outline(0.96f, 1.4f), Outline(1, 3.1f));
        maker.With(Palette.Cream).Loft(Outline(0.95f, 3.1f), Outline(0.95f, 3.16f));
        // The bulwark rises towards the bow, around an open deck.
        for (var side = -1; side <= 1; side += 2)
        {
            maker.At(new(side * 2.8f, 3.5f, 8.2f), side * -16).With(Palette.White).Box(default, new(0.16f, 0.8f, 4.8f));
            maker.At(new(side * 1.05f, 3.7f, 12), side * -35).Box(default, new(0.16f, 1.2f, 3.9f)).At(default);
            maker.Box(new(side * 3.3f, 3.95f, -2.3f), new(0.08f, 0.08f, 16.4f));
            for (var post = 0; post < 9; post++)
                maker.Column(new(side * 3.3f, 3.1f, -10.4f + post * 2), 4, 0.06f, 0.06f, 0.85f);
        }
        maker.Box(new(0, 4.2f, -2.3f), new(5.6f, 2.1f, 15), 0.12f).Box(new(0, 6.1f, -3.2f), new(4.4f, 1.8f, 11), 0.12f);
        maker.With(Palette.Cream).Box(new(0, 5.28f, -2.3f), new(6.2f, 0.12f, 15.8f));
        maker.With(Palette.White).Box(new(0, 6.25f, 3.6f), new(5.4f, 1.9f, 2.8f), 0.1f);
        maker.With(Palette.Squad).Box(new(0, 7.28f, 3.6f), new(5.9f, 0.16f, 3.3f));
        maker.With(Palette.Held, glows: true).Box(new(0, 6.5f, 5.02f), new(4.6f, 0.7f, 0.06f));
        for (var side = -1; side <= 1; side += 2)
        {
            maker.With(Palette.Held, glows: true).Box(new(side * 2.72f, 6.5f, 3.6f), new(0.06f, 0.7f, 1.8f));
            for (var window = 0; window < 9; window++)
                maker.Box(new(side * 2.82f, 4.35f, -8.9f + window * 1.65f), new(0.06f, 0.75f, 0.95f));
            for (var boat = 0; boat < 2; boat++)
                maker.With(Palette.Red).Box(new(side * 2.75f, 5.95f, -6.6f + boat * 4.2f), new(0.9f, 0.6f, 2.8f), 0.2f)
                    .With(Palette.White).Box(new(side * 2.75f, 6.3f, -6.6f + boat * 4.2f), new(0.7f, 0.16f, 2.3f));
        }
        maker.With(Palette.Red).Column(new(0, 6.9f, -4.6f), 10, 1.15f, 0.95f, 3.2f);
        maker.With(Palette.White).Column(new(0, 8.3f, -4.6f), 10, 1.1f, 1.05f, 0.7f);
        maker.With(Hull).Column(new(0, 10, -4.6f), 10, 1.02f, 1.02f, 0.4f);
        maker.With(Palette.Rust).Column(new(0, 7.2f, 2.8f), 5, 0.1f, 0.06f, 4).Column(new(0, 3.1f, -11), 5, 0.07f, 0.05f, 3);
        maker.With(Palette.Squad).Box(new(0, 5.6f, -11.75f), new(0.05f, 0.8f, 1.4f));
        maker.With(Palette.Held, glows: true).Ball(new(0, 11.3f, 2.8f), new(0.22f));
        return maker.Build("Ferry");

        static Vector3[] Outline(float share, float height) => Array.ConvertAll<Vector2, Vector3>(
            [new(-2.7f, -12), new(-3.5f, -10.6f), new(-3.5f, 6), new(-2.1f, 10.6f), new(0, 13.8f), new(2.1f, 10.6f), new(3.5f, 6), new(3.5f, -10.6f), new(2.7f, -12)],
            corner => new(corner.X * share, height, corner.Y * share));
    }

    /// <summary>Between two posts, along x.</summary>
    public static Mesh WashingLine(int seed)
    {
        var (maker, random) = (new ModelMaker(310 + seed) { Variation = 0.04f }, new Random(seed));
        Color[] cloths = [Palette.White, Palette.Teal, Palette.Cream, Palette.Red, Palette.Squad];
        for (var side = -1; side <= 1; side += 2)
            maker.With(Palette.Rust).Column(new(side * 2.6f, -0.3f, 0), 5, 0.08f, 0.06f, 2.4f);
        maker.With(Palette.Cream).Box(new(0, 2, 0), new(5.2f, 0.03f, 0.03f));
        for (var i = 0; i < 6; i++)
        {
            var (width, height) = (0.45f + random.NextSingle() * 0.3f, 0.5f + random.NextSingle() * 0.5f);
            maker.With(cloths[random.Next(cloths.Length)]).Box(new(-2.1f + i * 0.84f, 2 - height / 2, 0), new(width, height, 0.04f));
        }
        return maker.Build("Washing line");
    }
}
