/*
 * Builds a buoy, a boat and a washing line, each in a ModelMaker of its own that gathers shapes
 * until Build. With sets the paint and At the frame for the shapes that follow, so the order of
 * calls matters.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>
/// Models of things that come back to the coast as its lamps are lit. All of them float, or hang, at height 0.
/// </summary>
public static class Bay
{
    public static Mesh Buoy()
    {
        var maker = new ModelMaker(301) { Variation = 0.05f };
        // Each column starts where the last one ends: -0.5 + 1.1 = 0.6, then 0.6 + 0.35 = 0.95.
        maker.With(Paint.Red).Column(new(0, -0.5f, 0), 8, 0.9f, 0.75f, 1.1f);
        maker.With(Paint.White).Column(new(0, 0.6f, 0), 8, 0.75f, 0.35f, 0.35f);
        maker.With(Paint.Red).Column(new(0, 0.95f, 0), 4, 0.32f, 0.12f, 1.5f);
        maker.With(Palette.Held, glows: true).Ball(new(0, 2.6f, 0), new(0.26f));
        return maker.Build("Buoy");
    }

    public static Mesh FishingBoat(Color paint)
    {
        var maker = new ModelMaker(302) { Variation = 0.05f };
        maker.With(paint).Box(new(0, 0.25f, -0.3f), new(2.2f, 1.3f, 5), 0.15f);
        // A box turned by 45 degrees on the hull's front end makes the bow. Its half diagonal,
        // 1.55 * 0.707, is about 1.1, half the hull's width.
        maker.At(new(0, 0, 2.2f), yaw: 45).With(paint).Box(new(0, 0.3f, 0), new(1.55f, 1.4f, 1.55f));
        // Without this reset the deck and cabin would be placed in the bow's turned frame.
        maker.At(default).With(Paint.Cream).Box(new(0, 0.92f, -0.2f), new(1.9f, 0.08f, 4.6f));
        maker.With(Paint.White).Box(new(0, 1.7f, -1.3f), new(1.4f, 1.5f, 1.5f), 0.06f);
        maker.With(Palette.Held, glows: true).Box(new(0, 1.95f, -0.54f), new(1, 0.45f, 0.06f));
        maker.With(Palette.Rust).Column(new(0, 0.9f, 0.9f), 5, 0.09f, 0.05f, 3.6f);
        maker.With(Palette.Held, glows: true).Ball(new(0, 4.6f, 0.9f), new(0.16f));
        return maker.Build("Fishing boat");
    }

    /// <summary>A washing line between two posts, along x.</summary>
    public static Mesh WashingLine(int seed)
    {
        var (maker, random) = (new ModelMaker(310 + seed) { Variation = 0.04f }, new Random(seed));
        Color[] cloths = [Paint.White, Paint.Teal, Paint.Cream, Paint.Red, Palette.Squad];
        for (var side = -1; side <= 1; side += 2)
            maker.With(Palette.Rust).Column(new(side * 2.6f, -0.3f, 0), 5, 0.08f, 0.06f, 2.4f);
        maker.With(Paint.Cream).Box(new(0, 2, 0), new(5.2f, 0.03f, 0.03f));
        for (var i = 0; i < 6; i++)
        {
            // Cloths are less than 0.75 wide and hang 0.84 apart, so they never overlap.
            var (width, height) = (0.45f + random.NextSingle() * 0.3f, 0.5f + random.NextSingle() * 0.5f);
            // The centre lies half a height below 2, which puts each top edge on the line.
            maker.With(cloths[random.Next(cloths.Length)]).Box(new(-2.1f + i * 0.84f, 2 - height / 2, 0), new(width, height, 0.04f));
        }
        return maker.Build("Washing line");
    }
}
