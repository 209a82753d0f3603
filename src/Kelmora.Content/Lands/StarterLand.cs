using System.IO;
using Kelmora.Engine.Graphics;
using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>The land that the game begins on: a coast in the north, two hills, a cliff, and a road past the places of five bases.</summary>
public static class StarterLand
{
    private const string File = "StarterLand.txt";

    public static readonly LandPlan.Pad Shore = new(new(150, 206), 13, 1.4f);
    public static readonly LandPlan.Pad Hilltop = new(new(84, 100), 12, 9);
    public static readonly LandPlan.Pad Ridge = new(new(300, 100), 13, 6);
    public static readonly LandPlan.Pad Quarry = new(new(158, 112), 12, 0.4f);
    public static readonly LandPlan.Pad Lighthouse = new(new(256, 198), 12, 5.3f);

    /// <summary>The plan from which the stored terrain was made. The tool make-land makes the terrain again.</summary>
    public static readonly LandPlan Plan = new()
    {
        Size = new Int2(192, 192),
        Scale = 2,
        Coast = [new(-60, 246), new(60, 262), new(140, 244), new(220, 258), new(300, 238), new(440, 264)],
        Hills =
        [
            new(Hilltop.Place, 56, 6.5f, 13), new(new(256, 196), 38, 5.5f, 4),

            // The moor lies high, its stone circle higher; the chapel, the lookout and the big wheel are seen from afar.
            new(new(54, 44), 46, 4.2f, 12), new(new(42, 31), 20, 2.2f, 7), new(new(192, 212), 22, 2, 8), new(new(270, 67), 28, 3.4f, 5),
            new(new(348, 66), 32, 3.2f, 9),

            // Rises between the meadows, each under its copse.
            new(new(10, 92), 30, 4.5f, 4), new(new(62, 138), 20, 2.2f, 3), new(new(184, 140), 20, 2, 4), new(new(100, 22), 24, 2.6f, 4),
            new(new(374, 136), 26, 3.4f, 4), new(new(272, 20), 30, 3.4f, 6),
        ],
        Cliffs =
        [
            new(3.8f, 150,
                [new(252, 156), new(238, 143), new(222, 140), new(210, 122), new(213, 108), new(202, 94), new(209, 72), new(204, 56), new(192, 44),
                    new(199, 24), new(192, -20)]),
            new(2.8f, 120, [new(240, 134), new(228, 130), new(221, 114), new(217, 100), new(211, 88), new(220, 70), new(216, 50), new(203, 40)]),
        ],
        Pads = [Shore, Hilltop, Ridge, Quarry, Lighthouse],
        Terraces = [new(new(107, 231), 8, 0.7f)],
        Roads =
        [
            new(4.6f, [new(-20, 160), new(50, 166), new(110, 184), new(170, 184), new(222, 172), new(276, 160), new(330, 152), new(404, 158)]),
            new(3.4f, [new(150, 185), new(152, 190), new(151, 196)]),
            new(3.4f, [new(46, 165), new(40, 136), new(58, 112), new(74, 103)]),
            new(3.4f, [new(318, 154), new(314, 130), new(306, 110)]),
            new(3.4f, [new(170, 183), new(168, 150), new(160, 126), new(159.2f, 121)]),
            new(3.4f, [new(226, 171), new(240, 182), new(249, 190)]),
        ],
        Tracks =
        [
            // Tracks of the sleepers who come each night.
            new(3, [new(121, -12), new(120, 10), new(132, 60), new(150, 86), new(154, 98)]),
            new(2.6f, [new(120, 12), new(100, 50), new(87, 80), new(85, 88)]),
            new(3, [new(352, -12), new(350, 10), new(330, 50), new(312, 84), new(306, 90)]),
            new(3, [new(400, 216), new(372, 214), new(320, 214), new(282, 208), new(269, 204)]),

            // Lanes between the places where people live.
            new(2.6f, [new(168, 144), new(150, 147), new(128, 145), new(108, 150), new(86, 154), new(62, 150), new(43, 146)]),
            new(2.4f, [new(102, 46), new(84, 41), new(64, 38), new(47, 44), new(40, 58)]),
            new(2.4f, [new(288, 96), new(274, 88), new(262, 74), new(248, 60), new(236, 50)]),
            new(2.4f, [new(88, 188), new(96, 200), new(112, 214), new(124, 230)]),

            // Where the plane came down.
            new(5, [new(124, 24), new(134, 39), new(147, 57)]),
        ],
        Slopes = [new(Hilltop.Place, 44), new(new(54, 44), 40), new(new(256, 196), 34), new(new(232, 66), 50), new(new(348, 66), 28)],
        Floors =
        [
            // The moor, the plateau behind the camp, the marsh in the fog; dry hills, and straw around the farm.
            new(new(54, 44), 34, GroundKind.Heath), new(new(30, 60), 14, GroundKind.Heath), new(new(232, 46), 19, GroundKind.Heath),
            new(new(212, 56), 12, GroundKind.Heath),
            new(new(330, 222), 20, GroundKind.Heath), new(Hilltop.Place, 24, GroundKind.Meadow), new(new(300, 100), 26, GroundKind.Meadow),
            new(new(345, 176), 26, GroundKind.Meadow),
            new(new(188, 94), 9, GroundKind.Heath), new(new(199, 92), 7, GroundKind.Rock), new(new(196, 74), 6, GroundKind.Rock),
            new(new(172, 82), 8, GroundKind.Heath),
            // The ground of the quarry, and the bare crowns of the two heights.
            new(Quarry.Place, 20, GroundKind.Dirt), new(new(172, 122), 7, GroundKind.Rock), new(new(143, 103), 8, GroundKind.Rock),
            new(new(146, 125), 6, GroundKind.Rock), new(new(170, 95), 6, GroundKind.Rock),
            new(new(286, 113), 6, GroundKind.Rock), new(new(316, 88), 6, GroundKind.Rock), new(new(246, 212), 7, GroundKind.Rock),
            new(new(272, 200), 6, GroundKind.Meadow),
            .. StarterWoods.Floors,
        ],
        Ponds = [new(new(131, 114), 7), new(new(24, 149), 8), new(new(353, 112), 9), new(new(155, 39), 6), new(new(290, 182), 6), new(new(308, 225), 5)],
        Fields =
        [
            new([new(134, 172), new(158, 172), new(160, 153), new(134, 152)]),
            new([new(338, 204), new(362, 204), new(364, 192), new(338, 193)]),
            new([new(338, 146), new(362, 148), new(366, 132), new(340, 130)]),
            new([new(300, 34), new(318, 36), new(322, 18), new(300, 16)]),
        ],
        Bares =
        [
            // The mine, the plane, the lighthouse's free ground and its old lamp, a place for crates, the sea mark.
            new(new(188, 110), 4.6f), new(new(153, 62.5f), 6), new(new(268, 187.6f), 6.2f), new(new(264, 207.5f), 3),
            new(new(72, 108.5f), 2.8f), new(new(45.5f, 234.5f), 3.4f, GroundKind.Sand),

            // The village street and its yards, the camp's trodden ground, the farm's.
            new(new(80, 195.5f), 6), new(new(88, 192), 4), new(new(71, 191.5f), 4.5f), new(new(231, 45), 7), new(new(346, 171), 6.5f), new(new(356, 174), 5),

            // The beach huts.
            new(new(232, 232), 4.2f, GroundKind.Sand), new(new(238.5f, 230.8f), 4.6f, GroundKind.Sand), new(new(244.5f, 229.6f), 4.6f, GroundKind.Sand),
        ],
    };

    public static HTerrainData Load() => new()
    {
        Name = "StarterLand",
        Size = Plan.Size,
        Scale = Plan.Scale,
        Data = Read(),
        BakedLayers = GroundLayers.Make(),
    };

    /// <summary>Draws a land. Nothing is seen before <see cref="HTerrainVisuals.Initialise"/>.</summary>
    public static HTerrainVisuals AddVisuals(SceneObject owner, HTerrainData land)
    {
        var visuals = new HTerrainVisuals
        {
            terrainData = land,
            terrainMaterial = new Material("Land"),
            terrainOceanMaterial = new Material("Ocean"),
        };
        owner.Add(visuals);
        return visuals;
    }

    private static string Read()
    {
        using var reader = new StreamReader(typeof(StarterLand).Assembly.GetManifestResourceStream(File)!);
        return reader.ReadToEnd();
    }
}
