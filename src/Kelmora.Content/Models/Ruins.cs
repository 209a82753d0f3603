/*
 * Builds meshes of a ruined house, a crashed plane, a water tower, a jetty, a rowboat with oars
 * and a stranded ship. Each method fills its own ModelMaker with solids and returns what Build
 * makes of them. Colour and place carry over from call to call, so a part set at an angle has to
 * be followed by a new place before the next one. The jetty and its new planks are separate meshes
 * that fit together because they share the gap list and the plank layout. Only the house takes a
 * seed.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Models of houses and other buildings that people left, and of what lies at the water.</summary>
public static class Ruins
{
    private static readonly Color Plaster = Color.Hex(0xB0A58E);
    private static readonly Color Tiles = Color.Hex(0x6E4A3C);
    /// <summary>
    /// Static fields are set from top to bottom, so Tiles and Plaster must stay above the arrays
    /// that use them; otherwise the first entries would hold the default colour.
    /// </summary>
    private static readonly Color[] Roofs = [Tiles, Color.Hex(0x566067), Color.Hex(0x86512F), Color.Hex(0x6F6446), Color.Hex(0x7A3F38)];
    private static readonly Color[] Walls = [Plaster, Color.Hex(0xA9B0A4), Color.Hex(0xC2AE84), Color.Hex(0x9FA9AC), Color.Hex(0xBFA590)];
    private static readonly Color Planks = Color.Hex(0x86725A);
    private static readonly Color Beams = Color.Hex(0x54463A);
    private static readonly Color Dark = Color.Hex(0x2E3133);

    /// <summary>The numbers of the planks that are missing from the jetty.</summary>
    private static readonly int[] Gaps = [15, 18, 19, 22, 23, 24];

    /// <summary>Where smoke leaves a house.</summary>
    public static readonly Vector3 ChimneyTop = new(-1, 5.8f, -1.6f);

    /// <summary>A small house; part of its roof has come down.</summary>
    public static Mesh House(int seed)
    {
        const float width = 5, length = 7, wall = 2.8f, pitch = 38;
        var maker = new ModelMaker(seed) { Variation = 0.06f };
        // Both arrays have five entries and use the same seed, so a roof always comes with the
        // same wall: seed 7 takes entry 2 of each. The seed must not be negative, because the
        // remainder would be too and the index would throw.
        var (roof, plaster) = (Roofs[seed % Roofs.Length], Walls[seed % Walls.Length]);
        // The walls run from -1 to 2.8. The part below zero keeps them in the ground where it is
        // uneven.
        maker.With(plaster).Box(new Vector3(0, wall / 2 - 0.5f, 0), new Vector3(width, wall + 1, length));
        // The door is 1 unit back for even seeds and 1 unit forward for odd ones. It straddles the
        // wall's surface, so 0.06 of it stands out.
        maker.With(Dark).Box(new Vector3(width / 2, 1, seed % 2 * 2 - 1), new Vector3(0.12f, 2, 1.1f));
        for (var window = -1; window <= 1; window += 2)
        {
            maker.Box(new Vector3(-width / 2, 1.6f, window * 1.8f), new Vector3(0.12f, 0.9f, 1.1f));
            maker.Box(new Vector3(0.4f, 1.6f, window * length / 2), new Vector3(1.1f, 0.9f, 0.12f));
            // The taper of 0.02 draws the box almost to a point and makes the gable's triangle.
            // The closing With sets the dark colour again for the windows of the next round.
            maker.With(plaster).Box(new Vector3(0, wall + 0.95f, window * (length / 2 - 0.12f)), new Vector3(width, 1.95f, 0.24f), 0, 0.02f).With(Dark);
        }
        // This lid covers the plaster top of the wall box, which can be seen through the hole in
        // the roof.
        maker.With(Beams * 0.7f).Box(new Vector3(0, wall, 0), new Vector3(width - 0.3f, 0.1f, length - 0.3f));
        for (var side = -1; side <= 1; side += 2)
        {
            // The slopes tilt down and outward by the pitch and meet over the middle at about
            // 4.85. The offsets 1.45 and 0.85 fit this pitch and the roof's width of 3.9, so they
            // have to change together.
            maker.At(new Vector3(side * 1.45f, wall + 0.85f, 0), roll: side * -pitch);
            for (var beam = -3; beam <= 3; beam++)
                maker.With(Beams).Box(new Vector3(0, -0.1f, beam * 1.1f), new Vector3(3.6f, 0.12f, 0.14f));
            // The left slope is whole, from -3.8 to 3.8. The right one stops at 0.4 for even seeds
            // and at 1.9 for odd ones, and leaves the beams beyond it bare.
            var (from, to) = side == 1 ? (-length / 2 - 0.3f, seed % 2 == 0 ? 0.4f : 1.9f) : (-length / 2 - 0.3f, length / 2 + 0.3f);
            maker.With(roof).Box(new Vector3(0, 0.06f, (from + to) / 2), new Vector3(3.9f, 0.16f, to - from), 0.04f);
        }
        // The fallen piece lies beside the right wall, below the hole.
        maker.At(new Vector3(width / 2 + 0.9f, 0.1f, 2.2f), yaw: 25, roll: -12);
        maker.With(roof).Box(default, new Vector3(1.6f, 0.14f, 1.9f));
        maker.At(default);
        // The chimney ends at 4.7 + 1 = 5.7, and ChimneyTop is 0.1 above that at the same X and Z.
        // Move both together.
        maker.With(Color.Lerp(Tiles, Palette.Rock, 0.35f)).Box(new Vector3(-1, wall + 1.9f, -1.6f), new Vector3(0.7f, 2, 0.7f));
        return maker.Build("House");
    }

    /// <summary>An airliner that came down, broken in two behind its wings.</summary>
    public static Mesh Plane()
    {
        const float radius = 1.4f;
        var maker = new ModelMaker(55) { Variation = 0.05f };
        var hull = Color.Lerp(Palette.Panel, Plaster, 0.5f);
        var stripe = Color.Lerp(Palette.Squad, Palette.Rock, 0.45f);
        // The pitch turns the column's height into +Z, so the front part runs from the break at
        // -1.5 to the nose at 8.5.
        maker.At(new Vector3(0, 1, -1.5f), pitch: 90);
        maker.With(hull).Column(default, 10, radius, radius, 8).Column(new Vector3(0, 8, 0), 10, radius, 0.5f, 2);
        // A dark disc, narrower than the hull, sticks out 0.04 from the cut end and makes it look
        // hollow. The tail has the same.
        maker.With(Dark).Column(new Vector3(0, -0.04f, 0), 10, radius * 0.88f, radius * 0.88f, 0.1f);
        maker.At(new Vector3(0, 1.1f, 2.5f));
        maker.With(stripe).Box(default, new Vector3(radius * 2, 0.35f, 7.8f));
        maker.With(Dark).Box(new Vector3(0, 0.5f, 4.6f), new Vector3(1.5f, 0.5f, 1.1f), 0, 0.7f);
        // Only the left wing is still attached; its inner end at -0.75 is inside the hull.
        maker.With(hull * 0.9f).Box(new Vector3(-5, -0.5f, -1), new Vector3(8.5f, 0.24f, 2.2f), 0, 0.95f);
        maker.At(new Vector3(-4.4f, 0.3f, 2.4f), pitch: 90);
        maker.With(Palette.BaseMetal).Column(default, 8, 0.55f, 0.5f, 1.7f);

        // The tail and the other wing lie where they fell.
        maker.At(new Vector3(1.6f, 1, -3.6f), pitch: -90, yaw: -14);
        // With a pitch of -90 the tail runs backward from its break, and narrows from 1.4 to 0.5.
        // The fin and tailplane below repeat its yaw of -14 to stay in line with it.
        maker.With(hull).Column(default, 10, radius, 0.5f, 6.5f);
        maker.With(Dark).Column(new Vector3(0, -0.04f, 0), 10, radius * 0.88f, radius * 0.88f, 0.1f);
        maker.At(new Vector3(3.1f, 1.4f, -9), yaw: -14, roll: 9);
        maker.With(stripe).Box(new Vector3(0, 1.4f, 0), new Vector3(0.24f, 2.8f, 1.9f), 0, 0.75f);
        maker.With(hull).Box(default, new Vector3(4.8f, 0.18f, 1.3f));
        maker.At(new Vector3(7, 0.4f, 0.5f), yaw: 64, roll: 6);
        maker.With(hull * 0.9f).Box(default, new Vector3(7.5f, 0.24f, 2.1f), 0, 0.95f);
        return maker.Build("Plane");
    }

    /// <summary>A water tower, which shows from far away where the village is.</summary>
    public static Mesh WaterTower()
    {
        var maker = new ModelMaker(51) { Variation = 0.07f };
        for (var leg = 0; leg < 4; leg++)
        {
            var side = new Vector3((leg & 1) * 2 - 1, 0, (leg & 2) - 1);
            // The legs lean inward, and their tops, at about 6.74, end hidden in the platform and
            // the tank.
            maker.At(side * 1.7f - new Vector3(0, 0.6f, 0), pitch: -side.Z * 5, roll: side.X * 5);
            maker.With(Palette.Rock).Column(default, 4, 0.16f, 0.14f, 7.4f);
        }
        maker.At(default);
        maker.With(Beams).Box(new Vector3(0, 3.2f, 0), new Vector3(2.9f, 0.14f, 0.14f)).Box(new Vector3(0, 3.2f, 0), new Vector3(0.14f, 0.14f, 2.9f));
        maker.With(Beams).Column(new Vector3(0, 6.5f, 0), 10, 2.1f, 2.1f, 0.2f);
        maker.With(Color.Lerp(Palette.Shallows, Palette.Rock, 0.55f)).Column(new Vector3(0, 6.7f, 0), 10, 1.8f, 1.8f, 2.6f);
        maker.With(Tiles).Column(new Vector3(0, 7.6f, 0), 10, 1.84f, 1.84f, 0.25f).Column(new Vector3(0, 9.3f, 0), 10, 2, 0.1f, 1);
        return maker.Build("Water tower");
    }

    /// <summary>The new planks that close the gaps of the jetty.</summary>
    public static Mesh NewPlanks()
    {
        var maker = new ModelMaker(55) { Variation = 0.04f };
        // Planks 22 to 24 lie beyond the 22 planks (0 to 21) that the jetty lays, so this mesh
        // also lengthens it, as far as its last posts at 15.
        foreach (var plank in Gaps)
            LayPlank(maker.With(Paint.Planks * 1.25f), plank);
        return maker.Build("New planks");
    }

    /// <summary>
    /// Both jetty meshes take their plank positions from here, which makes them fit. A step of 0.62
    /// with a depth of 0.52 leaves slits of 0.1, and the sideways shift repeats as 0, 0.06 and
    /// 0.12. Plank 15 lies at X 0, Z 9.3.
    /// </summary>
    private static void LayPlank(ModelMaker maker, int plank) => maker.Box(new Vector3(plank % 3 * 0.06f, 0, plank * 0.62f), new Vector3(2.2f, 0.12f, 0.52f));

    /// <summary>A jetty that leads forward into the sea; some of its planks are missing.</summary>
    public static Mesh Jetty()
    {
        var maker = new ModelMaker(52) { Variation = 0.1f };
        for (var plank = 0; plank < 22; plank++)
            if (!Gaps.Contains(plank))
                LayPlank(maker.With(Planks), plank);
        // The posts rise from -4 to 0.5 or 0.8 in turn. The first left post ends at 0.2, since -1
        // % 2 is -1 in C#.
        for (var post = 0; post < 6; post++)
            for (var side = -1; side <= 1; side += 2)
                maker.With(Beams).Column(new Vector3(side * 1.1f, -4, post * 3), 5, 0.16f, 0.14f, 4.5f + (post + side) % 2 * 0.3f);
        return maker.Build("Jetty");
    }

    public static Mesh Rowboat()
    {
        var maker = new ModelMaker(53) { Variation = 0.06f };
        var paint = Color.Lerp(Palette.Danger, Planks, 0.55f);
        for (var side = -1; side <= 1; side += 2)
        {
            maker.At(new Vector3(side * 0.62f, 0.35f, 0), roll: side * -18);
            maker.With(paint).Box(default, new Vector3(0.1f, 0.6f, 2.6f));
            // The bow boards turn inward by 34 degrees, so their front ends meet near X 0, Z 2.25,
            // while their rear ends touch the sides.
            maker.At(new Vector3(side * 0.34f, 0.38f, 1.75f), yaw: side * -34, roll: side * -12);
            maker.With(paint).Box(default, new Vector3(0.1f, 0.6f, 1.2f));
        }
        maker.At(default);
        maker.With(Planks).Box(new Vector3(0, 0.1f, 0.2f), new Vector3(1.05f, 0.1f, 3));
        maker.With(paint).Box(new Vector3(0, 0.36f, -1.3f), new Vector3(1.3f, 0.6f, 0.1f));
        maker.With(Planks).Box(new Vector3(0, 0.42f, -0.5f), new Vector3(1.3f, 0.08f, 0.3f)).Box(new Vector3(0, 0.42f, 0.7f), new Vector3(1.25f, 0.08f, 0.3f));
        return maker.Build("Rowboat");
    }

    /// <summary>An oar of the rowboat. The origin is where the oar lies on the boat's side.</summary>
    /// <param name="side">1 for an oar that reaches out to the right, -1 for one to the left.</param>
    public static Mesh Oar(int side)
    {
        var maker = new ModelMaker(55) { Variation = 0.04f };
        // The shaft runs from 0.4 inside the boat to 1.9 outside, and the blade starts at 1.75 to
        // overlap it. The side only mirrors the X positions.
        maker.With(Planks).Box(new Vector3(side * 0.75f, 0, 0), new Vector3(2.3f, 0.07f, 0.07f));
        maker.Box(new Vector3(side * 2.1f, 0, 0), new Vector3(0.7f, 0.05f, 0.22f));
        return maker.Build("Oar");
    }

    /// <summary>A coaster that ran aground. It stands on its keel, bow forward.</summary>
    public static Mesh Ship()
    {
        const float hull = 4.6f;
        var maker = new ModelMaker(54) { Variation = 0.09f };
        maker.With(Palette.Rust).Box(new Vector3(0, 1, 0), new Vector3(hull, 2, 17), 0.2f);
        maker.With(Color.Lerp(Palette.BaseMetal, Palette.Rust, 0.3f)).Box(new Vector3(0, 2.8f, 0), new Vector3(hull, 1.8f, 17));
        maker.At(new Vector3(0, 0, 8.5f), yaw: 45);
        // The bow is a square box turned by 45 degrees. Scaling by 0.7071 makes its diagonal equal
        // to the hull's width, so two corners meet the sides and one points forward to 10.8. The
        // scaling also cuts the height to 1.41, and the added 0.58 brings it back to about 2.
        maker.With(Palette.Rust).Box(new Vector3(0, 1, 0), new Vector3(hull, 2, hull) * 0.7071f + new Vector3(0, 0.58f, 0));
        maker.With(Color.Lerp(Palette.BaseMetal, Palette.Rust, 0.3f)).Box(new Vector3(0, 3, 0), new Vector3(hull * 0.7071f, 2.2f, hull * 0.7071f));
        maker.At(default);
        maker.With(Planks).Box(new Vector3(0, 3.72f, 0.5f), new Vector3(hull - 0.5f, 0.1f, 15));
        // The hatches span -2 to 1.4 and 2.2 to 5.6, which leaves room for the mast at 1.8.
        for (var hatch = 0; hatch < 2; hatch++)
            maker.With(Dark).Box(new Vector3(0, 3.9f, hatch * 4.2f - 0.3f), new Vector3(3, 0.4f, 3.4f), 0.08f);
        maker.With(Plaster).Box(new Vector3(0, 4.9f, -5.6f), new Vector3(3.9f, 2.4f, 3.6f), 0.1f);
        maker.With(Plaster).Box(new Vector3(0, 6.8f, -5.2f), new Vector3(3.3f, 1.6f, 2.4f), 0.1f);
        maker.With(Dark).Box(new Vector3(0, 7, -3.96f), new Vector3(2.9f, 0.6f, 0.12f));
        maker.With(Color.Lerp(Palette.Danger, Palette.Rust, 0.4f)).Column(new Vector3(0, 6, -7.2f), 8, 0.65f, 0.6f, 2.4f);
        maker.With(Palette.Rust).Column(new Vector3(0, 3.7f, 1.8f), 5, 0.14f, 0.08f, 6.5f);
        // The boom starts on the mast at height 6 and rises forward over the front hatch, in the
        // mast's colour.
        maker.At(new Vector3(0, 6, 1.8f), pitch: 58);
        maker.Column(default, 4, 0.1f, 0.06f, 5);
        return maker.Build("Ship");
    }
}
