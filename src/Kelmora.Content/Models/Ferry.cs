/*
 * Builds the ferry as one mesh, with a single ModelMaker handed from hull to house to rigging. The
 * hull is computed from two tables: Point crosses a rib with a strake to get a corner, and Wall
 * spans the corners. House and rigging are placed by fixed numbers that fit this hull. The public
 * positions are not derived from the mesh either, so they must be kept in step by hand; the
 * funnel's mouth, for one, lies just above the dark band at its top.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The ferry. It floats at height 0, with its bow towards z.</summary>
public static class Ferry
{
    /// <summary>The mouth of the funnel.</summary>
    public static readonly Vector3 FunnelTop = new(0, 12.2f, -4.4f);

    /// <summary>Where the wake begins at the ferry's left side. That at the right side is its mirror image.</summary>
    public static readonly Vector3 Quarter = new(-2.4f, 0.15f, -11.5f);

    /// <summary>
    /// At this height the bow stops leaning. The top strake goes 0.5 higher, so the sides rise
    /// above the planks.
    /// </summary>
    private const float Deck = 3.1f;

    // From stern to bow: along the keel, half as wide as there, and how far the side rises.
    private static readonly (float Z, float Half, float Rise)[] Ribs =
        [(-12.2f, 2.5f, 0.25f), (-11, 3.2f, 0.1f), (-5, 3.5f, 0), (4, 3.4f, 0), (8, 2.7f, 0.25f), (11, 1.6f, 0.7f), (13.6f, 0.12f, 1.4f)];

    // From the keel up: height, how much narrower than at the deck, and the paint above it.
    private static readonly (float Height, float Width, Color Paint)[] Strakes =
        [(-1.4f, 0.7f, Paint.Red), (0.35f, 0.88f, Paint.White), (1.7f, 0.96f, Palette.Squad), (2.4f, 0.98f, Paint.White), (Deck + 0.5f, 1, Paint.White)];

    public static Mesh Build()
    {
        var maker = new ModelMaker(303) { Variation = 0.04f };
        AddHull(maker);
        AddHouse(maker);
        AddRigging(maker);
        return maker.Build("Ferry");
    }

    private static void AddHull(ModelMaker maker)
    {
        // Each pass joins a strake to the one above it, so the last strake serves only as the
        // upper edge.
        for (var level = 0; level + 1 < Strakes.Length; level++)
            for (var rib = 0; rib + 1 < Ribs.Length; rib++)
                for (var side = -1; side <= 1; side += 2)
                {
                    maker.With(Strakes[level].Paint);
                    Wall(maker, Point(rib, level, side), Point(rib + 1, level, side), Point(rib + 1, level + 1, side), Point(rib, level + 1, side), side > 0);
                }
        for (var level = 0; level + 1 < Strakes.Length; level++)
        {
            maker.With(Strakes[level].Paint);
            Wall(maker, Point(0, level, -1), Point(0, level, 1), Point(0, level + 1, 1), Point(0, level + 1, -1), true);
        }
        maker.With(Paint.Cream);
        for (var rib = 0; rib + 1 < Ribs.Length; rib++)
            Wall(maker, Planks(rib, -1), Planks(rib, 1), Planks(rib + 1, 1), Planks(rib + 1, -1), true);

        // The planks lie within the hull, at 0.97 of its width, and climb less than the sides: at
        // the bow they reach 3.94, where the side ends at 5.
        static Vector3 Planks(int rib, int side) => new(side * Ribs[rib].Half * 0.97f, Deck + Ribs[rib].Rise * 0.6f, Ribs[rib].Z);
    }

    /// <summary>The bow leans forward, and the more so the higher.</summary>
    private static Vector3 Point(int rib, int level, int side)
    {
        var ((z, half, rise), (height, width, _)) = (Ribs[rib], Strakes[level]);
        // up is 0 at height 0 and below, and 1 from the deck upwards. The last rib thus stands at
        // z = 11.4 at the keel but 13.6 at the deck, and its rise of 1.4 comes in by the same
        // share.
        var up = Scalar.Clamp01(height / Deck);
        return new(side * half * width, height + rise * up, z - (rib + 1 == Ribs.Length ? 2.2f : rib + 2 == Ribs.Length ? 1 : 0) * (1 - up));
    }

    /// <summary>
    /// The corners must go round the edge in order. The right side mirrors the left, which reverses
    /// that order, so turned swaps two corners to keep the face outward.
    /// </summary>
    private static void Wall(ModelMaker maker, Vector3 a, Vector3 b, Vector3 c, Vector3 d, bool turned)
    {
        if (turned)
            maker.Triangle(a, c, b).Triangle(a, d, c);
        else
            maker.Triangle(a, b, c).Triangle(a, c, d);
    }

    private static void AddHouse(ModelMaker maker)
    {
        maker.With(Paint.White).Box(new(0, 4.5f, -1.6f), new(5.6f, 2.6f, 17), 0.15f).Box(new(0, 6.9f, -1.4f), new(4.8f, 2.2f, 11.5f), 0.15f);
        maker.Box(new(0, 8.9f, 2.3f), new(4.2f, 1.9f, 3), 0.12f, 0.92f);
        maker.With(Palette.Squad).Box(new(0, 5.85f, -1.6f), new(6, 0.16f, 17.6f)).Box(new(0, 8.05f, -1.4f), new(5.2f, 0.16f, 12.2f))
            .Box(new(0, 9.95f, 2.3f), new(4.4f, 0.16f, 3.3f));
        // This colour holds for all the windows, down to the funnel.
        maker.With(Palette.Held, glows: true);
        for (var side = -1; side <= 1; side += 2)
        {
            for (var window = 0; window < 9; window++)
                maker.Box(new(side * 2.82f, 4.7f, -9 + window * 1.85f), new(0.06f, 0.85f, 1.05f));
            for (var window = 0; window < 6; window++)
                maker.Box(new(side * 2.42f, 7.1f, -6 + window * 1.85f), new(0.06f, 0.75f, 1.05f));
            maker.Box(new(side * 2.06f, 9.1f, 2.3f), new(0.06f, 0.8f, 2));
        }
        maker.Box(new(0, 9.1f, 3.8f), new(3.4f, 0.8f, 0.06f)).Box(new(0, 4.7f, 6.94f), new(4, 0.8f, 0.06f));
        maker.With(Paint.Red).Column(new(0, 8, -4.4f), 10, 1.25f, 1.1f, 4);
        // The funnel narrows upwards. Each band must be a little wider than the funnel at its
        // height, or it would vanish inside.
        maker.With(Paint.White).Column(new(0, 9.7f, -4.4f), 10, 1.21f, 1.17f, 0.9f);
        maker.With(Paint.Navy).Column(new(0, 11.6f, -4.4f), 10, 1.17f, 1.14f, 0.5f);
        // Lifeboats, one behind the other.
        for (var side = -1; side <= 1; side += 2)
            for (var boat = 0; boat < 3; boat++)
                maker.With(Palette.Danger).Box(new(side * 2.75f, 6.5f, -6.5f + boat * 3.2f), new(0.9f, 0.7f, 2.3f), 0.25f, 1.15f);
    }

    /// <summary>Adds masts from bow to stern, with a string of lamps.</summary>
    private static void AddRigging(ModelMaker maker)
    {
        Vector3[] tops = [new(0, 5.2f, 13.2f), new(0, 13.6f, 1.8f), new(0, 13, -8.2f), new(0, 4.6f, -12)];
        maker.With(Paint.Cream).Column(tops[1] with { Y = 9.9f }, 5, 0.14f, 0.07f, tops[1].Y - 9.9f)
            .Column(tops[2] with { Y = 5.8f }, 5, 0.14f, 0.07f, tops[2].Y - 5.8f);
        // The lengths of these two poles are written out, so they must follow tops by hand: 4 +
        // 1.2 = 5.2 and 3.2 + 1.4 = 4.6. The tall masts work theirs out.
        maker.Column(tops[0] with { Y = 4 }, 5, 0.08f, 0.05f, 1.2f).Column(tops[3] with { Y = 3.2f }, 5, 0.08f, 0.05f, 1.4f);
        for (var rope = 0; rope + 1 < tops.Length; rope++)
        {
            // Rounding down keeps lamps at least 1.5 apart: about 14.2 from the bow to the first
            // tall mast gives 9 gaps and 10 lamps. Tops must not be nearer than 1.5, or count is 0
            // and share divides by it.
            var count = (int)(Vector3.Distance(tops[rope], tops[rope + 1]) / 1.5f);
            for (var lamp = 0; lamp <= count; lamp++)
            {
                var share = lamp / (float)count;
                // The sag is 0 at both ends and greatest in the middle, 3.2 * 0.5 * 0.5 = 0.8.
                var place = Vector3.Lerp(tops[rope], tops[rope + 1], share) - new Vector3(0, 3.2f * share * (1 - share), 0);
                maker.With(lamp % 2 == 0 ? Palette.Held : Paint.White, glows: true).Ball(place, new(0.17f));
            }
        }
        // A rail around the open decks.
        maker.With(Paint.White);
        for (var side = -1; side <= 1; side += 2)
        {
            maker.Box(new(side * 2.9f, 6.6f, 4.6f), new(0.05f, 0.05f, 4.6f)).Box(new(side * 2.9f, 6.6f, -8.8f), new(0.05f, 0.05f, 3));
            // The posts reach from y = 5.9, just inside the plate of the deck, up to the rail at
            // 6.6.
            for (var post = 0; post < 4; post++)
                maker.Box(new(side * 2.9f, 6.25f, 2.4f + post * 1.5f), new(0.05f, 0.7f, 0.05f));
        }
    }
}
