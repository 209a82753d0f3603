namespace Kelmora.Content.Lands;

/// <summary>The woods of the starter land. The ground below them is made together with the land.</summary>
public static class StarterWoods
{
    public static readonly Wood[] All =
    [
        // Along the coast.
        new(Growth.Mixed, new(22, 222), 24), new(Growth.Leaves, new(18, 188), 12), new(Growth.Birches, new(66, 218), 9), new(Growth.Leaves, new(122, 204), 8),
        new(Growth.Pines, new(178, 226), 9), new(Growth.Leaves, new(240, 218), 6), new(Growth.Pines, new(206, 226), 8), new(Growth.Leaves, new(204, 192), 7),
        new(Growth.Pines, new(280, 222), 9), new(Growth.Dead, new(318, 230), 10), new(Growth.Dead, new(352, 224), 9), new(Growth.Leaves, new(374, 196), 12),
        new(Growth.Birches, new(304, 188), 9),

        // Copses in the meadows south of the road.
        new(Growth.Mixed, new(98, 167), 9), new(Growth.Birches, new(56, 138), 9), new(Growth.Leaves, new(8, 130), 13), new(Growth.Leaves, new(184, 142), 12),
        new(Growth.Birches, new(186, 122), 8), new(Growth.Mixed, new(144, 134), 7), new(Growth.Pines, new(262, 144), 11),
        new(Growth.Birches, new(290, 142), 9), new(Growth.Leaves, new(374, 140), 10),

        // Around the hills, down in the valley, and up on the plateau.
        new(Growth.Pines, new(193, 81), 4), new(Growth.Mixed, new(18, 92), 17), new(Growth.Leaves, new(62, 78), 9), new(Growth.Pines, new(114, 76), 12),
        new(Growth.Birches, new(118, 96), 7), new(Growth.Leaves, new(178, 72), 9),
        new(Growth.Dead, new(254, 114), 13), new(Growth.Pines, new(262, 70), 27), new(Growth.Pines, new(236, 92), 9), new(Growth.Birches, new(332, 92), 11),
        new(Growth.Mixed, new(368, 80), 16),

        // In the remote parts of the land.
        new(Growth.Birches, new(166, 22), 8), new(Growth.Leaves, new(136, 36), 6), new(Growth.Birches, new(76, 60), 7), new(Growth.Leaves, new(206, 110), 6),
        new(Growth.Birches, new(222, 104), 6),
        new(Growth.Pines, new(14, 34), 13), new(Growth.Leaves, new(92, 20), 11), new(Growth.Pines, new(188, 22), 10), new(Growth.Pines, new(222, 18), 14),
        new(Growth.Mixed, new(272, 22), 15), new(Growth.Pines, new(370, 34), 15),
    ];

    /// <summary>The ground below the trees of each wood.</summary>
    public static LandPlan.Bare[] Floors => Array.ConvertAll(All, wood => new LandPlan.Bare(wood.Middle, wood.Radius * 0.95f, wood.Growth switch
    {
        Growth.Birches => GroundKind.Meadow,
        Growth.Dead => GroundKind.Heath,
        _ => GroundKind.Woodland,
    }));
}
