/*
 * Builds large landmarks out of plain boxes, columns and balls. Each method makes its own
 * ModelMaker, adds shapes to it and ends with Build, so no state is shared between calls but the
 * colours below. Within a method the order matters: a colour set by With and a place set by At
 * hold for the shapes that follow, until they are set again. Many parts overlap a little or reach
 * below y = 0, which hides seams and leaves no gap on uneven ground.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of things that are visible from afar, so that the player knows where he is.</summary>
public static class Landmarks
{
    private static readonly Color Plaster = Color.Hex(0xB0A58E), Tiles = Color.Hex(0x6E4A3C), Wood = Color.Hex(0x86725A), Beams = Color.Hex(0x54463A),
        Dark = Color.Hex(0x2E3133);

    /// <summary>A chapel without a roof. Its tower has kept the bell.</summary>
    public static Mesh Chapel()
    {
        const float width = 6, length = 10, wall = 3.4f;
        var stone = Color.Lerp(Plaster, Palette.Rock, 0.55f);
        var maker = new ModelMaker(91) { Variation = 0.08f };
        // Each entry is x, z, width, length and height of a piece of wall. The box is 1 taller
        // than h and its centre 0.5 lower than h / 2, so it runs from -1 to h. The different
        // heights make the ruin.
        foreach (var (x, z, w, l, h) in ((float, float, float, float, float)[])
            [(-width / 2, 1.6f, 0.6f, 7, wall), (-width / 2, -3.4f, 0.6f, 3.2f, wall * 0.6f), (width / 2, 3, 0.6f, 4.2f, wall * 0.85f),
                (width / 2, -2.6f, 0.6f, 4.6f, wall * 0.45f), (0, length / 2, width, 0.6f, wall)])
            maker.With(stone).Box(new(x, h / 2 - 0.5f, z), new(w, h + 1, l));
        maker.Box(new(0, wall + 0.9f, length / 2), new(width, 2, 0.6f), 0, 0.1f);
        // Openings are dark plates, not holes. This one stands 0.07 out of the wall's inner face
        // at z = 4.7, as two faces in the same plane would flicker.
        maker.With(Dark).Box(new(0, 2.6f, length / 2 - 0.32f), new(1.3f, 2.4f, 0.1f));
        maker.With(Beams).Box(new(0, wall - 0.2f, 1.5f), new(width, 0.22f, 0.24f));
        // The fallen beam is a box around the origin, so it turns about its own middle. It keeps
        // the colour of the beam before it.
        maker.At(new(0.6f, 1.2f, -1.5f), roll: 24);
        maker.Box(default, new(width, 0.22f, 0.24f));
        // Without this reset the tower would be moved and tilted like the fallen beam.
        maker.At(default);

        maker.With(stone).Box(new(0, 3.6f, -length / 2), new(3.2f, 8.2f, 3.2f), 0, 0.92f);
        maker.With(Dark).Box(new(0, 1.1f, -length / 2 - 1.58f), new(1.2f, 2.4f, 0.14f));
        // The remainder picks the side in x and the whole division the side in z: post 2 gives x =
        // -1.15 and z = 1.15 from the tower's middle. The posts run from 7.55 to 9.45, into the
        // tower's top at 7.7 and the roof at 9.4.
        for (var post = 0; post < 4; post++)
            maker.With(stone * 0.92f).Box(new(post % 2 * 2.3f - 1.15f, 8.5f, -length / 2 + post / 2 * 2.3f - 1.15f), new(0.5f, 1.9f, 0.5f));
        maker.With(Color.Hex(0xC9953A)).Column(new(0, 7.9f, -length / 2), 8, 0.62f, 0.3f, 0.95f);
        maker.With(Tiles).Column(new(0, 9.4f, -length / 2), 4, 2.3f, 0.1f, 2.7f);
        return maker.Build("Chapel");
    }

    /// <summary>A tower for fire watchers, above the tops of the pines.</summary>
    public static Mesh Lookout()
    {
        const float height = 10.5f;
        var maker = new ModelMaker(92) { Variation = 0.07f };
        for (var leg = 0; leg < 4; leg++)
        {
            var (x, z) = (leg % 2 * 2 - 1, leg / 2 * 2 - 1);
            // The signs of x and z make every leg lean inwards by 4.5 degrees on both axes. Over
            // its length of 11.1 a leg comes in by nearly 0.9, and it ends inside the platform.
            maker.At(new(x * 2, -0.5f, z * 2), pitch: z * -4.5f, roll: x * 4.5f);
            maker.With(Beams).Column(default, 4, 0.2f, 0.16f, height + 0.6f);
        }
        maker.At(default);
        for (var level = 0; level < 3; level++)
        {
            // The braces shrink with the lean of the legs: 1.85, 1.6 and 1.35 from the middle.
            // Change the angle of the legs and these must change too.
            var half = 1.85f - level * 0.25f;
            for (var side = -1; side <= 1; side += 2)
                maker.With(Wood).Box(new(0, 2.4f + level * 3, side * half), new(half * 2, 0.16f, 0.12f))
                    .Box(new(side * half, 2.4f + level * 3, 0), new(0.12f, 0.16f, half * 2));
        }
        maker.With(Wood).Box(new(0, height, 0), new(4.2f, 0.2f, 4.2f)).Box(new(0, height + 1.2f, 0), new(2.9f, 2.3f, 2.9f));
        maker.With(Dark).Box(new(0, height + 1.5f, -1.47f), new(2.2f, 0.8f, 0.08f)).Box(new(-1.47f, height + 1.5f, 0), new(0.08f, 0.8f, 2.2f));
        maker.With(Color.Lerp(Paint.Teal, Palette.Rust, 0.35f)).Column(new(0, height + 2.3f, 0), 4, 2.7f, 0.15f, 1.5f);
        // The ladder turns about its middle, so the rungs are counted from there, from -4.6 to
        // 4.15.
        maker.At(new(0, height / 2, -2.1f), pitch: 7);
        for (var rung = 0; rung < 8; rung++)
            maker.With(Wood).Box(new(0, rung * 1.25f - 4.6f, 0), new(0.7f, 0.1f, 0.1f));
        return maker.Build("Lookout");
    }

    /// <summary>An ancient standing stone.</summary>
    public static Mesh StandingStone(int seed)
    {
        // Heights are 2.3, 3 or 3.7 for seeds from zero up; a negative seed can give a lower
        // stone.
        var height = 2.3f + seed % 3 * 0.7f;
        var maker = new ModelMaker(seed) { Variation = 0.09f };
        // The remainders spread the tilt over -7 to 7 and -5 to 5 degrees, and a seed gives the
        // same tilt each time. Seed 4 has height 3, roll 6 and pitch -1.
        maker.At(default, roll: seed * 37 % 15 - 7, pitch: seed * 23 % 11 - 5);
        maker.With(Palette.Rock * 0.92f).Box(new(0, height / 2 - 0.5f, 0), new(1.3f, height + 1, 0.8f), 0.2f, 0.72f);
        maker.With(Color.Hex(0x7F9A4E)).Box(new(0.1f, height * 0.25f, -0.42f), new(0.7f, 0.5f, 0.12f));
        return maker.Build("Standing stone");
    }

    /// <summary>A mark for ships by day: a white and red staff in a heap of stones.</summary>
    public static Mesh SeaMark()
    {
        var maker = new ModelMaker(93) { Variation = 0.08f };
        maker.With(Palette.Rock).Column(new(0, -0.4f, 0), 8, 2.1f, 1.5f, 1.3f).Column(new(0, 0.9f, 0), 7, 1.45f, 0.8f, 1.1f);
        // Each band starts with the radius at which the one below ends, 0.26 after the first, so
        // the staff tapers without steps.
        for (var band = 0; band < 5; band++)
            maker.With(band % 2 == 0 ? Paint.White : Paint.Red).Column(new(0, 1.8f + band * 1.25f, 0), 6, 0.28f - band * 0.02f, 0.26f - band * 0.02f, 1.25f);
        maker.With(Paint.Red).Ball(new(0, 8.7f, 0), new(0.85f), 0);
        return maker.Build("Sea mark");
    }

    /// <summary>A fisherman's hut on stilts, above the fog.</summary>
    public static Mesh StiltHut()
    {
        const float floor = 2.6f;
        var maker = new ModelMaker(94) { Variation = 0.07f };
        // Two columns of three legs, from -1 up to the middle of the floor board, so that their
        // tops stay hidden.
        for (var leg = 0; leg < 6; leg++)
            maker.With(Beams).Column(new(leg % 2 * 3.4f - 1.7f, -1, leg / 2 * 2.1f - 2.1f), 4, 0.16f, 0.14f, floor + 1);
        maker.With(Wood).Box(new(0, floor, -0.4f), new(4.4f, 0.2f, 6));
        maker.With(Color.Lerp(Paint.Teal, Palette.Rock, 0.45f)).Box(new(0, floor + 1.2f, 0.5f), new(3.4f, 2.3f, 3.8f));
        maker.With(Dark).Box(new(0.7f, floor + 1, -1.42f), new(0.9f, 1.8f, 0.1f)).Box(new(-0.8f, floor + 1.4f, -1.42f), new(0.8f, 0.7f, 0.1f));
        for (var side = -1; side <= 1; side += 2)
        {
            // The opposite rolls let both roof panels fall outwards. They cross slightly at x = 0,
            // which closes the ridge.
            maker.At(new(side * 1, floor + 2.75f, 0.5f), roll: side * -33);
            maker.With(Color.Lerp(Palette.BaseMetal, Palette.Rust, 0.5f)).Box(default, new(2.7f, 0.12f, 4.5f));
        }
        // The ladder leans in towards the front edge of the floor at z = -3.4. Its rungs and the
        // two rails below share this place, so no reset may come between them.
        maker.At(new(-1.2f, floor / 2, -4), pitch: 28);
        for (var rung = 0; rung < 5; rung++)
            maker.With(Wood).Box(new(0, rung * 0.6f - 1.2f, 0), new(0.9f, 0.1f, 0.12f));
        maker.Box(new(-0.45f, 0.1f, 0), new(0.12f, 3.4f, 0.12f)).Box(new(0.45f, 0.1f, 0), new(0.12f, 3.4f, 0.12f));
        return maker.Build("Stilt hut");
    }

    /// <summary>A small hut; several of them stand in a row on the beach.</summary>
    public static Mesh BeachHut(Color paint, int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.06f };
        var faded = Color.Lerp(paint, Palette.Rock, 0.4f);
        maker.With(Wood).Box(new(0, 0.15f, -0.3f), new(2.7f, 0.7f, 3.4f));
        // Five boards of 0.48 fill a width of 2.4 exactly, with the faded paint on both outer
        // ones.
        for (var board = 0; board < 5; board++)
            maker.With(board % 2 == 0 ? faded : Paint.Cream).Box(new(board * 0.48f - 0.96f, 1.6f, 0), new(0.48f, 2.3f, 2.4f));
        maker.With(seed % 3 == 0 ? Dark : Color.Lerp(faded, Dark, 0.4f)).Box(new(0, 1.4f, -1.22f), new(0.9f, 1.8f, 0.08f));
        for (var side = -1; side <= 1; side += 2)
        {
            maker.At(new(side * 0.72f, 3, -0.1f), roll: side * -35);
            maker.With(Color.Lerp(Tiles, Palette.Rock, 0.3f)).Box(default, new(1.85f, 0.12f, 2.9f));
        }
        // The gable stands upright in the middle, so the tilt of the last roof panel has to go
        // first.
        maker.At(default);
        maker.With(faded).Box(new(0, 3, 0), new(2.3f, 0.75f, 2.2f), 0, 0.05f);
        return maker.Build("Beach hut");
    }
}
