/*
 * Builds low-poly meshes of a wrecked car, a power pylon and the two parts of a wind wheel. A
 * method creates its own ModelMaker, adds solids to it and ends with Build, so calls share no
 * state but constant colours. With and At set a colour and a place that stay in force until the
 * next such call, so the order of the lines decides how a solid looks and where it lands. The seed
 * drives the small differences in shade between triangles.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of cars, pylons and wind wheels, most of them abandoned.</summary>
public static class Machines
{
    private static readonly Color Glass = Color.Hex(0x39505A);

    /// <summary>The wreck of a car.</summary>
    public static Mesh Wreck(int seed, Color paint)
    {
        var maker = new ModelMaker(seed) { Variation = 0.09f };
        // The two blends leave 0.6 * 0.7 = 42% of the paint, with 28% rust and 30% rock, so wrecks
        // of different paint still look related.
        var faded = Color.Lerp(Color.Lerp(paint, Palette.Rust, 0.4f), Palette.Rock, 0.3f);
        maker.With(faded).Box(new Vector3(0, 0.75f, 0), new Vector3(1.9f, 0.7f, 4.2f), 0.16f);
        maker.With(faded * 0.92f).Box(new Vector3(0, 1.3f, -0.3f), new Vector3(1.7f, 0.65f, 2.1f), 0.14f, 0.78f);
        // The windows are two crossed boxes inside the cabin. This one is wider than the cabin
        // (1.74 against 1.7) and shows only at the sides; the next is longer (2.14 against 2.1)
        // and shows only in front and behind.
        maker.With(Glass).Box(new Vector3(0, 1.32f, -0.3f), new Vector3(1.74f, 0.36f, 1.5f), 0, 0.86f);
        maker.With(Glass).Box(new Vector3(0, 1.32f, -0.3f), new Vector3(1.2f, 0.36f, 2.14f), 0, 0.86f);
        maker.With(Palette.Rust).Box(new Vector3(0, 0.55f, 2.1f), new Vector3(1.7f, 0.25f, 0.2f), 0.05f);
        for (var wheel = 0; wheel < 4; wheel++)
        {
            // Seed 7 gives 2, so wheel 2 is missing. A remainder of 4 matches no wheel, and the
            // car keeps all four.
            if (wheel == seed % 5)
                continue;
            // The roll lays the column along +X from its foot. Feet at -1.05 and 0.75 with a
            // thickness of 0.3 therefore span -1.05 to -0.75 and 0.75 to 1.05, the same on both
            // sides.
            maker.At(new Vector3(wheel % 2 == 0 ? -1.05f : 0.75f, 0.4f, wheel < 2 ? 1.3f : -1.35f), roll: -90);
            maker.With(Paint.Rubber).Column(default, 8, 0.4f, 0.4f, 0.3f);
            maker.At(default);
        }
        return maker.Build("Wreck");
    }

    /// <summary>A mast of a power line that carries nothing any more.</summary>
    public static Mesh Pylon()
    {
        var maker = new ModelMaker(12) { Variation = 0.06f };
        for (var leg = 0; leg < 4; leg++)
        {
            // The two low bits of the number choose the corner: leg 0 stands at (-1, -1), leg 3 at
            // (1, 1).
            var side = new Vector3((leg & 1) * 2 - 1, 0, (leg & 2) - 1);
            // Each leg leans inward on both axes. Over 9.3 units, 6.5 degrees shift its top by
            // about 1.05, so the four tops nearly meet above the middle.
            maker.At(side * 1.1f, pitch: -side.Z * 6.5f, roll: side.X * 6.5f);
            maker.With(Color.Lerp(Palette.Rock, Palette.Rust, 0.25f)).Column(default, 4, 0.14f, 0.08f, 9.3f);
        }
        maker.At(default);
        for (var level = 0; level < 3; level++)
        {
            // Crossed from leg to leg.
            var (height, reach) = (2.2f + level * 2.2f, 2.45f - level * 0.7f);
            for (var way = 0; way < 2; way++)
            {
                // The braces lie on the two diagonals, at 45 and 135 degrees. Their reach shrinks
                // with the lean of the legs: at height 2.2, opposite legs are about 2.4 apart and
                // the brace is 2.45 long. Change the lean and the reach together.
                maker.At(new Vector3(0, height, 0), yaw: 45 + way * 90);
                maker.With(Palette.Rust).Box(default, new Vector3(reach, 0.12f, 0.12f));
            }
        }
        maker.At(default);
        maker.With(Palette.Rock).Box(new Vector3(0, 8.9f, 0), new Vector3(5.6f, 0.18f, 0.25f), 0, 0.97f);
        maker.With(Palette.Rock).Box(new Vector3(0, 7.5f, 0), new Vector3(4.2f, 0.16f, 0.25f));
        foreach (var x in (ReadOnlySpan<float>)[-2.6f, 2.6f, -1.9f, 1.9f])
            maker.With(Glass).Column(new Vector3(x, MathF.Abs(x) > 2 ? 8.2f : 6.9f, 0), 5, 0.12f, 0.08f, 0.6f);
        return maker.Build("Pylon");
    }

    /// <summary>The mast of a wind wheel, which carries a <see cref="WindWheel"/> before its head.</summary>
    public static Mesh WindMast()
    {
        var maker = new ModelMaker(13) { Variation = 0.04f };
        maker.With(Palette.Panel).Column(new Vector3(0, -0.6f, 0), 7, 0.34f, 0.2f, 9);
        // The head spans 8.2 to 8.8 and so hides the mast's top at 8.4.
        maker.With(Palette.Panel * 0.85f).Box(new Vector3(0, 8.5f, 0.1f), new Vector3(0.6f, 0.6f, 1.5f), 0.12f);
        return maker.Build("Wind mast");
    }

    /// <summary>The wheel of a wind mast. It lies flat, with its axis upward. One blade is broken.</summary>
    public static Mesh WindWheel()
    {
        var maker = new ModelMaker(14) { Variation = 0.04f };
        maker.With(Palette.BaseMetal).Column(default, 7, 0.3f, 0.2f, 0.35f);
        for (var blade = 0; blade < 3; blade++)
        {
            var length = blade == 2 ? 1.7f : 3.6f;
            maker.At(new Vector3(0, 0.15f, 0), yaw: blade * 120);
            // The box is moved out by half its length, so the inner end stays on the axis whatever
            // the length, and the short blade remains joined to the hub.
            maker.With(Palette.Panel * 1.2f).Box(new Vector3(0, 0, length / 2), new Vector3(0.42f, 0.07f, length));
        }
        return maker.Build("Wind wheel");
    }
}
