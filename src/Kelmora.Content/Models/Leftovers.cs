/*
 * Builds small props from boxes, columns and balls, mostly around their own origin, so that they
 * can be set down on the ground. A method makes a ModelMaker with a fixed number, adds shapes
 * under the current colour and place, and returns the finished mesh. ClubPlate differs: it hands
 * back the maker itself, still open for more shapes. Parts that lie on a surface stand out from it
 * by a few hundredths, so that the two never share a plane.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of small things that lie about where people live or lived.</summary>
public static class Leftovers
{
    private static readonly Color Wood = Color.Hex(0x8A7354);
    private static readonly Color Canvas = Color.Hex(0x6E7350);
    private static readonly Color Sack = Color.Hex(0xA89572);

    public static Mesh Crate()
    {
        var maker = new ModelMaker(61) { Variation = 0.05f };
        maker.With(Wood).Box(new Vector3(0, 0.5f, 0), new Vector3(0.94f, 0.94f, 0.94f));
        // The two frames run from 0 to 0.16 and from 0.84 to 1, and stand out 0.04 from the box on
        // each side.
        for (var level = 0; level < 2; level++)
            maker.With(Wood * 0.78f).Box(new Vector3(0, 0.08f + level * 0.84f, 0), new Vector3(1.02f, 0.16f, 1.02f));
        return maker.Build("Crate");
    }

    public static Mesh Barrel(Color paint)
    {
        var maker = new ModelMaker(62) { Variation = 0.06f };
        maker.With(paint).Column(default, 8, 0.36f, 0.36f, 1);
        maker.With(paint * 0.75f).Column(new Vector3(0, 0.32f, 0), 8, 0.39f, 0.39f, 0.08f).Column(new Vector3(0, 0.64f, 0), 8, 0.39f, 0.39f, 0.08f);
        return maker.Build("Barrel");
    }

    /// <summary>A burnt-out fire, with a pot of soup over it.</summary>
    public static Mesh FirePlace()
    {
        var maker = new ModelMaker(64) { Variation = 0.08f };
        maker.With(Palette.Road * 0.7f).Column(default, 9, 1.5f, 1.3f, 0.08f);
        for (var i = 0; i < 9; i++)
        {
            // Nine stones, 40 degrees apart, on a circle of radius 1.35.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            maker.With(Palette.Rock).Ball(new(sin * 1.35f, 0.12f, cos * 1.35f), new(0.34f, 0.26f, 0.28f), 0, 0.2f);
        }
        for (var i = 0; i < 3; i++)
        {
            // The bars pass through the middle, so three of them at 60 degrees look like six even
            // spokes.
            maker.At(new(0, 0.2f, 0), yaw: i * 60 + 15, pitch: 6);
            maker.With(Palette.BaseMetal * 0.6f).Box(default, new(0.24f, 0.2f, 1.9f));
            // 2.094 is a third of a turn in radians and must match the yaw of 120 degrees, or the
            // poles would not lean to the middle. With 24 degrees over a length of 2.5 a pole
            // comes in by about 1.02 of its 1.05, so the three meet above the pot.
            maker.At(new Vector3(MathF.Sin(i * 2.094f), 0, MathF.Cos(i * 2.094f)) * 1.05f, yaw: i * 120, pitch: -24);
            maker.With(Palette.Dirt).Column(default, 4, 0.07f, 0.05f, 2.5f);
        }
        maker.At(default);
        maker.With(Paint.Copper).Column(new(0, 0.75f, 0), 8, 0.4f, 0.5f, 0.55f).With(Paint.Gold).Column(new(0, 1.27f, 0), 8, 0.42f, 0.42f, 0.04f);
        return maker.Build("Fire place");
    }

    /// <summary>A log to sit on beside a fire.</summary>
    public static Mesh Log() => new ModelMaker(66) { Variation = 0.1f, Place = Matrix.Identity }
        .At(new(-1.3f, 0.3f, 0), roll: -90).With(Palette.Dirt).Column(default, 6, 0.34f, 0.3f, 2.6f).Build("Log");

    /// <summary>A low wall of sandbags, a little bent, to kneel behind.</summary>
    public static Mesh Sandbags()
    {
        var maker = new ModelMaker(63) { Variation = 0.08f };
        for (var row = 0; row < 3; row++)
            for (var bag = 0; bag < 5 - row; bag++)
            {
                // Centres each row on x = 0. A row has one bag less than the row below and so
                // shifts by half a bag: the first runs from -1.44 to 1.44, the second from -1.08
                // to 1.08. The division must stay in floats, or the second row would lose that
                // shift.
                var along = (bag - (4 - row) / 2f) * 0.72f;
                // The square of the distance bends both ends towards negative z, about 0.2 for the
                // outermost bags, and the yaw turns the bags along with the bend.
                maker.At(new Vector3(along, 0.15f + row * 0.27f, along * along * -0.1f), yaw: along * 11);
                maker.With(Sack).Ball(default, new Vector3(0.42f, 0.19f, 0.27f));
            }
        return maker.Build("Sandbags");
    }

    public static Mesh Tent()
    {
        var maker = new ModelMaker(64) { Variation = 0.05f };
        for (var side = -1; side <= 1; side += 2)
        {
            // Width, angle and place belong together: at 52 degrees the panels meet near x = 0 at
            // a height of about 1.72, where the ridge pole lies, and their lower edges touch the
            // ground.
            maker.At(new Vector3(side * 0.72f, 0.85f, 0), roll: side * -52);
            maker.With(Canvas).Box(default, new Vector3(2.2f, 0.07f, 3.2f));
        }
        maker.At(default);
        // Only the end at positive z is closed; the other stays open as the entrance.
        maker.With(Canvas * 0.6f).Box(new Vector3(0, 0.84f, 1.3f), new Vector3(2.5f, 1.68f, 0.06f), 0, 0.02f);
        maker.With(Wood).Box(new Vector3(0, 1.72f, 0), new Vector3(0.08f, 0.08f, 3.5f));
        return maker.Build("Tent");
    }

    public static Mesh Container(Color paint)
    {
        var maker = new ModelMaker(65) { Variation = 0.06f };
        var faded = Color.Lerp(paint, Palette.Rust, 0.6f) * 0.9f;
        maker.With(faded).Box(new Vector3(0, 1.3f, 0), new Vector3(2.4f, 2.5f, 6));
        // Each rib is a whole slab through the container, a little larger than it, so that one box
        // shows on both sides and on the roof.
        for (var rib = 0; rib < 7; rib++)
            maker.With(faded * 0.85f).Box(new Vector3(0, 1.3f, rib * 0.9f - 2.7f), new Vector3(2.52f, 2.56f, 0.2f));
        return maker.Build("Container");
    }

    /// <summary>Three metres of fence, to the right of its place.</summary>
    public static Mesh Fence(bool isBroken)
    {
        var maker = new ModelMaker(isBroken ? 67 : 66) { Variation = 0.1f };
        // There is a post at the near end only. The rails reach 3.05, so the next fence in a row
        // covers their ends with its own post, and the last one needs something to end on.
        maker.With(Wood * 0.8f).Column(new Vector3(0, -0.4f, 0), 4, 0.1f, 0.09f, 1.5f);
        for (var rail = 0; rail < 2; rail++)
        {
            // The rail's box starts at the post, so the roll swings it about that end. At -19
            // degrees the far end drops by about 1 and comes down to the ground.
            maker.At(new Vector3(0, 0.45f + rail * 0.42f, 0), roll: isBroken && rail == 1 ? -19 : 0);
            maker.With(Wood).Box(new Vector3(1.5f, 0, 0), new Vector3(3.1f, 0.13f, 0.07f));
        }
        return maker.Build("Fence");
    }

    /// <summary>A plate on two short posts, with room for two lines.</summary>
    public static ModelMaker ClubPlate()
    {
        var maker = new ModelMaker(69) { Variation = 0.04f };
        maker.With(Paint.Navy).Box(default, new(5.6f, 1.5f, 0.1f)).With(Paint.Gold).Box(new Vector3(0, 0.7f, -0.06f), new Vector3(5.6f, 0.08f, 0.04f))
            .Box(new Vector3(0, -0.7f, -0.06f), new Vector3(5.6f, 0.08f, 0.04f));
        // The tilt and the rock colour are still set when the caller gets the maker. Set a new
        // place and colour before adding anything to the plate, whose front faces negative z.
        maker.At(new(0, -0.4f, 0.3f), pitch: -40).With(Palette.Rock);
        return maker.Column(new Vector3(-2.2f, -1.2f, 0), 5, 0.08f, 0.08f, 1.4f).Column(new Vector3(2.2f, -1.2f, 0), 5, 0.08f, 0.08f, 1.4f);
    }

    /// <summary>A blue sign that stands beside the road.</summary>
    public static Mesh Sign()
    {
        var maker = new ModelMaker(68) { Variation = 0.04f };
        for (var post = -1; post <= 1; post += 2)
            maker.With(Palette.Rock).Column(new Vector3(post * 0.9f, -0.4f, 0), 5, 0.07f, 0.07f, 3);
        maker.With(Color.Lerp(Palette.Squad, Palette.BaseMetal, 0.45f)).Box(new Vector3(0, 2.2f, -0.08f), new Vector3(2.5f, 1.1f, 0.08f));
        // Two pale bars stand for lines of writing. They reach 0.03 out of the plate on its front,
        // towards negative z.
        maker.With(Palette.Panel).Box(new Vector3(-0.2f, 2.4f, -0.13f), new Vector3(1.5f, 0.16f, 0.04f))
            .Box(new Vector3(0.05f, 2.05f, -0.13f), new Vector3(2, 0.16f, 0.04f));
        return maker.Build("Sign");
    }
}
