/*
 * Makes meshes of oddities, each with a ModelMaker that takes a place from At, a colour from With,
 * then shapes, and ends in Build. Both settings last until they are replaced, so shapes after a
 * tilted At follow its tilted axes. The big wheel comes as two meshes, a frame and a wheel around
 * its own hub, so that the wheel can turn. Nothing is kept between calls.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of odd things that make the player leave the road. Each of them stands in one meadow only.</summary>
public static class Curiosities
{
    private static readonly Color Wood = Color.Hex(0x86725A), Beams = Color.Hex(0x54463A), Glass = Color.Hex(0x59656B);
    private static readonly Color Linen = Color.Hex(0xD6CEBF), Pillow = Color.Hex(0xEDE7DA);

    /// <summary>A bed that is made.</summary>
    public static Mesh Bed(Color blanket, int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.06f };
        // leg % 2 picks the side and the whole-number leg / 2 the end: leg 1 stands at x = 0.65, z
        // = -1.1 and leg 2 at x = -0.65, z = 1.1.
        for (var leg = 0; leg < 4; leg++)
            maker.With(Beams).Box(new(leg % 2 * 1.3f - 0.65f, 0.3f, leg / 2 * 2.2f - 1.1f), new(0.12f, 0.8f, 0.12f));
        maker.With(Palette.BaseMetal).Box(new(0, 0.85f, 1.15f), new(1.5f, 0.9f, 0.1f)).Box(new(0, 0.6f, -1.15f), new(1.5f, 0.5f, 0.1f));
        maker.With(Linen).Box(new(0, 0.6f, 0), new(1.4f, 0.3f, 2.2f), 0.05f);
        // Wider than the mattress and moved by 0.06, the blanket hangs over by 0.14 on one side
        // and 0.02 on the other. It ends at z = 0.4 to leave room for the pillow.
        maker.With(Color.Lerp(blanket, Palette.Rock, 0.25f)).Box(new(0.06f, 0.72f, -0.35f), new(1.56f, 0.2f, 1.5f), 0.05f);
        maker.With(Pillow).Box(new(0, 0.84f, 0.75f), new(0.95f, 0.22f, 0.5f), 0.08f);
        return maker.Build("Bed");
    }

    public static Mesh Caravan(Color paint, int seed)
    {
        var faded = Color.Lerp(paint, Palette.Rust, 0.35f);
        var maker = new ModelMaker(seed) { Variation = 0.05f };
        // An even seed leans the body by -2 degrees and a positive odd one by 3. A negative odd
        // seed gives -7, as the remainder keeps its sign.
        maker.At(default, roll: seed % 2 * 5 - 2);
        maker.With(Paint.Cream * 0.92f).Box(new(0, 1.7f, 0), new(4.6f, 2.1f, 2.3f), 0.35f);
        maker.With(faded).Box(new(0, 1.25f, 0), new(4.66f, 0.5f, 2.36f), 0.06f);
        maker.With(Glass).Box(new(-1.2f, 2, -1.16f), new(1.1f, 0.7f, 0.06f)).Box(new(2.3f, 2, 0), new(0.06f, 0.7f, 1.4f));
        maker.With(faded * 0.8f).Box(new(0.9f, 1.6f, -1.17f), new(0.8f, 1.7f, 0.06f));
        maker.With(Palette.BaseMetal).Box(new(-2.9f, 0.7f, 0), new(1.4f, 0.12f, 0.14f));
        // This At drops the lean, so the wheels stand level on the ground. One column through the
        // whole width, from z = -1.1 to 1.1, makes both.
        maker.At(new(0.3f, 0.45f, -1.1f), pitch: 90);
        maker.With(Color.Hex(0x2B2C2E)).Column(default, 8, 0.45f, 0.45f, 2.2f);
        return maker.Build("Caravan");
    }

    /// <summary>Two posts, a bar, and a net that holds nothing.</summary>
    public static Mesh Goal()
    {
        var maker = new ModelMaker(103) { Variation = 0.04f };
        maker.With(Paint.White).Box(new(-2.4f, 1.05f, 0), new(0.18f, 2.5f, 0.18f)).Box(new(2.4f, 1.05f, 0), new(0.18f, 2.5f, 0.18f))
            .Box(new(0, 2.3f, 0), new(5, 0.18f, 0.18f));
        for (var rope = 0; rope < 7; rope++)
        {
            // The ropes lean from the bar, at about y = 2.2, z = 0, down to the ground near z =
            // 1.5.
            maker.At(new(rope * 0.8f - 2.4f, 1.1f, 0.75f), pitch: -33);
            maker.With(Linen).Box(default, new(0.05f, 2.7f, 0.05f));
        }
        maker.At(new(0, 1.1f, 0.75f), pitch: -33);
        // The middle rope is shorter and moved aside, from x = -0.8 to 2.4, which leaves a hole in
        // the net.
        for (var rope = 0; rope < 3; rope++)
            maker.Box(new(rope == 1 ? 0.8f : 0, rope * 0.9f - 0.9f, 0), new(rope == 1 ? 3.2f : 4.8f, 0.05f, 0.05f));
        return maker.Build("Goal");
    }

    /// <summary>The frame of a big wheel; the wheel itself turns on its own.</summary>
    public static Mesh BigWheelFrame()
    {
        var maker = new ModelMaker(104) { Variation = 0.06f };
        for (var side = -1; side <= 1; side += 2)
            for (var leg = -1; leg <= 1; leg += 2)
            {
                // A leg of 9.4 at 20.5 degrees goes 3.3 inwards and 8.8 up, so the feet at 3.2 on
                // either side lead to the axle at y = 8.1.
                maker.At(new(leg * 3.2f, -0.6f, side * 1.3f), roll: leg * 20.5f);
                maker.With(Color.Lerp(Palette.BaseMetal, Palette.Rust, 0.45f)).Column(default, 4, 0.26f, 0.2f, 9.4f);
            }
        maker.At(new(0, 8.1f, -1.5f), pitch: 90);
        maker.With(Paint.Gold).Column(default, 8, 0.5f, 0.5f, 3);
        maker.At(default);
        maker.With(Wood).Box(new(0, 0.2f, -2.6f), new(4.4f, 0.6f, 2));
        maker.With(Color.Lerp(Paint.Red, Palette.Rust, 0.4f)).Box(new(3.6f, 1.1f, -2.8f), new(1.5f, 2.2f, 1.4f), 0.05f);
        maker.With(Paint.Cream).Column(new(3.6f, 2.2f, -2.8f), 4, 1.4f, 0.1f, 0.9f);
        return maker.Build("Big wheel frame");
    }

    /// <summary>The big wheel, around its own middle. One cabin is missing.</summary>
    public static Mesh BigWheel()
    {
        const float radius = 6.6f;
        const int cabins = 8;
        Color[] paints = [Paint.Red, Paint.Cream, Paint.Teal, Paint.Gold];
        var maker = new ModelMaker(105) { Variation = 0.06f };
        for (var i = 0; i < cabins; i++)
        {
            var turn = i * 360f / cabins;
            maker.At(default, roll: turn);
            maker.With(Color.Lerp(Palette.Panel, Palette.Rust, 0.35f)).Box(new(0, radius / 2, 0), new(0.12f, radius, 0.12f));
            // The rim piece sits half a step on, between two spokes. For 8 cabins the middle of
            // such a chord is 0.924 of the radius from the hub and its length 0.765 of it; 0.79
            // lets the ends overlap. Both factors below must change with cabins.
            maker.At(default, roll: turn + 180f / cabins);
            maker.Box(new(0, radius * 0.925f, 0), new(radius * 0.79f, 0.16f, 0.5f));
            // The jump comes after spoke and rim, so only the cabin is missing.
            if (i == 5)
                continue;
            maker.At(default, roll: turn);
            maker.With(Color.Lerp(paints[i % 4], Palette.Rust, 0.3f)).Box(new(0, radius + 0.1f, 0), new(1.2f, 1.1f, 1.3f), 0.12f);
        }
        return maker.Build("Big wheel");
    }

    public static Mesh Well()
    {
        var maker = new ModelMaker(106) { Variation = 0.08f };
        maker.With(Palette.Rock).Column(new(0, -0.4f, 0), 8, 1.15f, 1.05f, 1.3f);
        // The shaft is a solid column, so a dark disc that rises 0.03 above the stone plays the
        // hole.
        maker.With(Color.Hex(0x2E3133)).Column(new(0, 0.88f, 0), 8, 0.8f, 0.8f, 0.05f);
        maker.With(Beams).Box(new(-1, 1.6f, 0), new(0.16f, 2, 0.16f)).Box(new(1, 1.6f, 0), new(0.16f, 2, 0.16f)).Box(new(0, 1.9f, 0), new(2, 0.2f, 0.2f));
        for (var side = -1; side <= 1; side += 2)
        {
            maker.At(new(0, 2.85f, side * 0.55f), pitch: side * 38);
            maker.With(Color.Hex(0x6E4A3C)).Box(default, new(2.7f, 0.1f, 1.5f));
        }
        // An At without angles also ends the tilt of the roof, so the bucket hangs upright.
        maker.At(new(0.4f, 1.35f, 0));
        maker.With(Palette.Panel).Column(default, 6, 0.2f, 0.26f, 0.4f);
        return maker.Build("Well");
    }

    public static Mesh Beehive(Color paint, int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.07f };
        maker.With(Beams).Box(new(0, 0.2f, 0), new(0.9f, 0.4f, 0.9f));
        maker.With(Color.Lerp(paint, Paint.Cream, 0.35f)).Box(new(0, 0.75f, 0), new(0.95f, 0.7f, 0.95f)).Box(new(0.05f, 1.25f, 0), new(0.9f, 0.35f, 0.9f));
        maker.With(Palette.Panel).Box(new(0, 1.5f, 0), new(1.15f, 0.1f, 1.15f));
        return maker.Build("Beehive");
    }

    /// <summary>A cart, with one wheel lying beside it.</summary>
    public static Mesh Cart()
    {
        var maker = new ModelMaker(109) { Variation = 0.08f };
        maker.At(new(0, 0.85f, 0), roll: 13);
        maker.With(Wood).Box(default, new(1.9f, 0.14f, 3.2f)).Box(new(-0.95f, 0.35f, 0), new(0.1f, 0.6f, 3.2f))
            .Box(new(0.95f, 0.35f, 0), new(0.1f, 0.6f, 3.2f));
        maker.With(Beams).Box(new(-0.5f, 0, -2.6f), new(0.1f, 0.1f, 2.4f)).Box(new(0.5f, 0, -2.6f), new(0.1f, 0.1f, 2.4f));
        maker.With(Color.Hex(0xCDAE62)).Ball(new(0, 0.4f, 0.3f), new(0.85f, 0.5f, 1.2f), 0, 0.15f);
        // This replaces the cart's roll of 13 degrees. The wheel stands upright with its axis
        // along x, and touches the ground because its middle is as high as its radius, 0.75.
        maker.At(new(1.05f, 0.75f, 0.3f), roll: -90);
        maker.With(Paint.Red * 0.8f).Column(default, 9, 0.75f, 0.75f, 0.12f);
        maker.At(new(-2, 0.12f, 0.9f), roll: 8);
        maker.Column(default, 9, 0.75f, 0.75f, 0.12f);
        return maker.Build("Cart");
    }
}
