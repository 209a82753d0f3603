/*
 * Builds meshes of farm scenery out of boxes, columns and balls. Each method makes its own
 * ModelMaker, sets a place with At and a colour with With, adds shapes and ends with Build. Place
 * and colour stay in force until the next At or With, so the order of the calls decides where a
 * shape lands and how it is painted. Walls and crops also draw from a Random with the caller's
 * seed; the other models use fixed numbers.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of what farmers built and left: walls, bales, barns.</summary>
public static class Countryside
{
    private static readonly Color Straw = Color.Hex(0xCDAE62), Wood = Color.Hex(0x86725A), Beams = Color.Hex(0x54463A), Dark = Color.Hex(0x2E3133);
    private static readonly Color Leaf = Color.Hex(0x4F7A3A);

    /// <summary>A wall without mortar, from which a stone or two have fallen.</summary>
    public static Mesh StoneWall(int seed, float length)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.1f };
        // at is the left edge of the next stone. The last stone may reach past length / 2 by less
        // than its own width, and a length of zero or less gives no row.
        for (var at = -length / 2; at < length / 2;)
        {
            var stone = 0.9f + random.NextSingle() * 0.7f;
            var height = 0.75f + random.NextSingle() * 0.35f;
            maker.At(new(at + stone / 2, 0, 0), yaw: random.NextSingle() * 12 - 6);
            maker.With(Palette.Rock).Box(new(0, height / 2 - 0.25f, 0), new(stone, height + 0.5f, 0.75f), 0, 0.85f);
            // The step is 6% shorter than the stone, so neighbours overlap: after a stone of 1 the
            // next begins 0.94 further on.
            at += stone * 0.94f;
        }
        maker.At(new(length * 0.2f, 0.1f, 0.9f), yaw: 30);
        maker.Box(default, new(0.7f, 0.5f, 0.5f), 0, 0.8f);
        return maker.Build("Stone wall");
    }

    public static Mesh Bale()
    {
        var maker = new ModelMaker(81) { Variation = 0.09f };
        // A column grows along y from its foot. The roll lays it along x, from -0.75 to 0.75, and
        // the axis is lower than the radius of 0.95, so the bale sinks in a little.
        maker.At(new(-0.75f, 0.85f, 0), roll: -90);
        maker.With(Straw).Column(default, 9, 0.95f, 0.95f, 1.5f);
        maker.With(Straw * 0.82f).Column(new(0, 0.45f, 0), 9, 0.97f, 0.97f, 0.1f).Column(new(0, 0.95f, 0), 9, 0.97f, 0.97f, 0.1f);
        return maker.Build("Bale");
    }

    /// <summary>A scarecrow in good pyjamas.</summary>
    public static Mesh Scarecrow()
    {
        var maker = new ModelMaker(82) { Variation = 0.06f };
        maker.With(Wood).Column(new(0, -0.4f, 0), 4, 0.08f, 0.07f, 2.9f).Box(new(0, 1.75f, 0), new(2.5f, 0.1f, 0.1f));
        maker.With(Color.Hex(0xD6CEBF)).Box(new(0, 1.45f, 0), new(0.85f, 1.2f, 0.35f), 0, 0.8f).Box(new(-0.75f, 1.72f, 0), new(0.75f, 0.34f, 0.3f))
            .Box(new(0.75f, 1.72f, 0), new(0.75f, 0.34f, 0.3f));
        maker.With(Straw).Ball(new(0, 2.4f, 0), new(0.34f), 0, 0.08f).Box(new(1.25f, 1.7f, 0), new(0.3f, 0.16f, 0.16f))
            .Box(new(-1.25f, 1.7f, 0), new(0.3f, 0.16f, 0.16f));
        maker.With(Paint.Red).Column(new(0, 2.58f, 0), 7, 0.62f, 0.5f, 0.08f).Column(new(0, 2.62f, 0), 7, 0.32f, 0.2f, 0.4f);
        return maker.Build("Scarecrow");
    }

    /// <summary>Six units of cabbages that have gone to seed.</summary>
    public static Mesh Crops(int seed)
    {
        var random = new Random(seed);
        var maker = new ModelMaker(seed) { Variation = 0.13f };
        for (var i = 0; i < 5; i++)
        {
            // A skipped plant uses up one random number and a planted one four, so a change here
            // shifts the later plants of the same seed.
            if (random.NextSingle() < 0.2f)
                continue;
            maker.With(Color.Lerp(Leaf, Palette.Grass, random.NextSingle()))
                .Column(new(i * 1.3f - 2.6f, -0.1f, random.NextSingle() * 0.3f), 5, 0.35f, 0.62f, 0.6f, random.NextSingle() * 70);
        }
        return maker.Build("Crops");
    }

    /// <summary>A tall, red barn that is open on one side.</summary>
    public static Mesh Barn()
    {
        const float width = 7, length = 10, wall = 3.8f;
        var red = Color.Lerp(Paint.Red, Palette.Rust, 0.45f);
        var maker = new ModelMaker(83) { Variation = 0.06f };
        maker.With(red).Box(new(0, wall / 2 - 0.5f, 0), new(width, wall + 1, length));
        // side picks the end along z for the gable, but the half along x for the doorpost and the
        // roof.
        for (var side = -1; side <= 1; side += 2)
        {
            maker.With(red * 0.92f).Box(new(0, wall + 1.3f, side * (length / 2 - 0.15f)), new(width, 2.7f, 0.3f), 0, 0.05f);
            maker.With(Paint.Cream).Box(new(side * 1.45f, 1.4f, -length / 2 - 0.05f), new(0.2f, 2.9f, 0.16f));
            maker.At(new(side * 1.95f, wall + 1.2f, 0), roll: side * -37);
            // The slab at side 1 is 2.4 shorter and moved back by 1.2, so it begins at z = -2.9
            // instead of -5.3 and leaves the front of that half bare.
            maker.With(Color.Lerp(Palette.BaseMetal, Palette.Rust, 0.3f))
                .Box(new(0, 0.1f, side == 1 ? 1.2f : 0), new(5, 0.16f, side == 1 ? length - 1.8f : length + 0.6f));
            // Without this the door and the window below would be tilted like the last slab.
            maker.At(default);
        }
        // The body is a solid box, so the doorway is only a dark plate. The cream frame stands out
        // 0.05 further and stays visible around it.
        maker.With(Dark).Box(new(0, 1.35f, -length / 2 - 0.02f), new(2.7f, 2.8f, 0.12f)).Box(new(0, wall + 0.9f, -length / 2 - 0.02f), new(1.1f, 1.1f, 0.12f));
        maker.With(Paint.Cream).Box(new(0, 2.9f, -length / 2 - 0.05f), new(3.1f, 0.2f, 0.16f));
        return maker.Build("Barn");
    }

    public static Mesh Silo()
    {
        var maker = new ModelMaker(84) { Variation = 0.05f };
        maker.With(Color.Lerp(Palette.Panel, Palette.Rust, 0.2f)).Column(new(0, -0.5f, 0), 10, 1.7f, 1.7f, 8);
        for (var ring = 0; ring < 3; ring++)
            maker.With(Palette.BaseMetal).Column(new(0, 1.2f + ring * 2.3f, 0), 10, 1.78f, 1.78f, 0.16f);
        maker.With(Paint.Teal).Column(new(0, 7.5f, 0), 10, 1.85f, 0.3f, 1.3f);
        return maker.Build("Silo");
    }

    public static Mesh LogPile()
    {
        var maker = new ModelMaker(85) { Variation = 0.1f };
        for (var row = 0; row < 3; row++)
            for (var log = 0; log < 4 - row; log++)
            {
                // The rows hold 4, 3 and 2 logs, each row centred and so half a log aside: row 0
                // starts at x = -1.08, row 1 at -0.72. They rise by 0.6, less than a log's
                // thickness of 0.72, so logs settle into the gaps.
                maker.At(new((log - (3 - row) / 2f) * 0.72f, 0.36f + row * 0.6f, -1.7f), pitch: 90);
                maker.With(Beams).Column(default, 6, 0.36f, 0.34f, 3.4f);
            }
        return maker.Build("Log pile");
    }

    /// <summary>A billboard of the Tourist Board, with sun, sea and a ladder.</summary>
    public static Mesh Billboard()
    {
        var maker = new ModelMaker(86) { Variation = 0.04f };
        for (var post = -1; post <= 1; post++)
            maker.With(Beams).Column(new(post * 2.7f, -0.6f, 0.2f), 4, 0.13f, 0.11f, 6.2f);
        maker.With(Wood).Box(new(0, 4, 0), new(7.2f, 3.8f, 0.16f));
        // The picture faces -z. From here to the ladder, each layer lies nearer to the viewer than
        // what it covers, or it would be hidden.
        maker.With(Color.Lerp(Palette.Squad, Paint.Cream, 0.6f)).Box(new(0, 4.5f, -0.1f), new(6.8f, 2.5f, 0.08f));
        maker.With(Palette.Sea).Box(new(0, 2.8f, -0.1f), new(6.8f, 1, 0.08f));
        maker.With(Palette.Sand).Box(new(-1.9f, 2.55f, -0.15f), new(3, 0.5f, 0.06f));
        maker.At(new(1.9f, 4.7f, -0.16f), pitch: -90);
        maker.With(Paint.Gold).Column(default, 10, 0.75f, 0.75f, 0.06f);
        maker.At(new(-1.5f, 3.9f, -0.2f), roll: 14);
        maker.With(Paint.White).Box(new(-0.35f, 0, 0), new(0.14f, 3, 0.06f)).Box(new(0.35f, 0, 0), new(0.14f, 3, 0.06f));
        for (var rung = 0; rung < 5; rung++)
            maker.Box(new(0, rung * 0.55f - 1.1f, 0), new(0.8f, 0.12f, 0.06f));
        return maker.Build("Billboard");
    }
}
