/*
 * Fills the open land in two steps. BuildLandmarks sets single things at fixed places, and
 * BuildMeadows lays hedges and walls along lines, then fills the fields, the orchard and the pond
 * edges. LineUp cuts a line into pieces and leaves it to a callback what to put there. Many
 * choices here draw from the shared _random, so one draw more or less changes what is drawn after
 * it.
 */
using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Places;

// The open land: fields, an orchard, hedges along the lanes, ponds, and a landmark for each part of it.
internal sealed partial class StarterPlaces
{
    /// <summary>
    /// Each inner array is one connected line with a bend at each middle point. Separate arrays are
    /// not joined, which leaves openings between them.
    /// </summary>
    private static readonly Vector2[][] Hedges =
    [
        [new(62, 156), new(86, 160), new(104, 156)], [new(112, 154), new(129, 150)], [new(131, 152), new(131, 175), new(146, 176)],
        [new(102, 146), new(101, 122)], [new(174, 158), new(186, 166)],
        [new(335, 207), new(366, 207), new(367, 191)], [new(337, 149), new(337, 129), new(368, 130)], [new(298, 38), new(297, 14), new(324, 16)],
        // Gardens of the village.
        [new(54, 184), new(53, 200), new(62, 203)], [new(66, 178), new(56, 180)], [new(70, 211), new(88, 212)], [new(105, 196), new(104, 203)],

        [new(272, 168), new(300, 166)], [new(300, 173), new(302, 200)], [new(22, 172), new(24, 196)], [new(100, 112), new(112, 108)],
        [new(146, 96), new(132, 90)],
    ];

    /// <summary>
    /// The gap in the fold lies between (212, 148.5) and (216, 148.5), where one line ends and the
    /// next begins.
    /// </summary>
    private static readonly Vector2[][] StoneWalls =
    [
        // A fold for sheep, with a gap.
        [new(206, 162), new(221, 163.5f)], [new(206, 162), new(207, 149)], [new(207, 149), new(212, 148.5f)], [new(216, 148.5f), new(222, 149.5f)],
        [new(64, 126), new(76, 130)], [new(80, 131), new(92, 130)], [new(24, 70), new(30, 50)], [new(300, 132), new(300, 142)],

        // Around the chapel.
        [new(182, 201), new(190, 199.5f)], [new(197, 199.5f), new(203, 201)], [new(182, 201), new(181, 219)], [new(181, 219), new(194, 222)],
    ];

    private readonly Mesh[] _reeds = [Plants.Reeds(27), Plants.Reeds(28)], _crops = [Countryside.Crops(25), Countryside.Crops(26)];
    private readonly Course[] _tracks = Array.ConvertAll(StarterLand.Plan.Tracks, track => new Course(track.Line));

    private void BuildLandmarks()
    {
        Claim(Plants.Oak(), new(80, 143), 0, 6);
        ClaimWall(Landmarks.Chapel(), new(192, 212), 12, 8);
        Claim(Landmarks.Lookout(), new(270, 67), 20, 4);
        Claim(Landmarks.SeaMark(), new(46, 235), 0, 3);
        Claim(Landmarks.StiltHut(), new(341, 229), 25, 5);
        Claim(Countryside.Billboard(), new(205, 167), -8, 4)
            .Answer(new(0, 3, 0), new(7.2f, 6, 0.8f), "The Tourist Board: sun, sea, and a ladder.", "The ladder is gone. Somebody needed it.");
        // The yaw comes from x, not from _random, so adding a rock does not shift later random
        // choices.
        foreach (var (x, z, size) in ((float, float, float)[])[(201, 85, 3.8f), (197, 97, 3), (205, 74, 3.4f), (192, 90, 2.4f), (236, 146, 3),
            (174, 123, 3.2f), (141, 101, 3.4f), (145, 127, 2.6f), (170, 95, 2.4f), (284, 114, 2.8f), (245, 213, 2.8f)])
        {
            Block(_stone, new(x, z), x * 7).Transform.LocalScale = new(size);
            // The radius is the scale of the rock, so a larger rock keeps a larger circle.
            _yards.Add((new(x, z), size));
        }

        Color[] paints = [Paint.Red, Paint.Teal, Paint.Gold, Palette.Squad, Paint.Red, Paint.Teal];
        // The row runs from (226, 233.5) to (244, 230), and the yaw repeats as 10, 14, 18.
        for (var i = 0; i < paints.Length; i++)
            ClaimWall(Landmarks.BeachHut(paints[i], 95 + i), new(226 + i * 3.6f, 233.5f - i * 0.7f), 10 + i % 3 * 4, 2);

        ClaimWall(Countryside.Barn(), new(367, 171), 8, 7);
        Claim(Countryside.Silo(), new(374, 178), 0, 3);

        var (logs, bale) = (Countryside.LogPile(), Countryside.Bale());
        foreach (var (x, z, yaw) in ((float, float, float)[])[(246, 84, 30), (283.2f, 89.4f, 146), (174, 150, 100)])
            Claim(logs, new(x, z), yaw, 3);
        foreach (var (x, z) in ((float, float)[])[(70, 161), (78, 166), (88, 164), (84, 171), (325, 139), (331, 143), (333, 137), (322, 135), (346, 187)])
            Claim(bale, new(x, z), x * 37 % 180, 1.6f);
    }

    private void BuildMeadows()
    {
        Mesh[] hedges = [Plants.Hedge(21), Plants.Hedge(22)];
        // About 8 in 100 pieces are left out at random, and also those whose place is not free.
        // The model and the height, 0.85 to 1.35, are drawn only for a piece that is placed, so a
        // newly blocked place also changes later draws.
        foreach (var line in Hedges)
            LineUp(line, 3.4f, (place, yaw) =>
            {
                if (_random.NextSingle() > 0.08f && IsFree(place, 0.6f))
                    Block(hedges[_random.Next(2)], place, yaw).Transform.LocalScale = new(1, 0.85f + _random.NextSingle() * 0.5f, 1);
            });

        Mesh[] walls = [Countryside.StoneWall(31, 4.4f), Countryside.StoneWall(32, 4.4f)];
        // Unlike the hedges, no piece is skipped here, so a gap must be made in StoneWalls itself.
        foreach (var line in StoneWalls)
            LineUp(line, 4.2f, (place, yaw) => Claim(walls[_random.Next(2)], place, yaw, 2));

        foreach (var field in StarterLand.Plan.Fields)
            Sow(field);
        Claim(Countryside.Scarecrow(), new(147, 163), 12, 1);
        Claim(Countryside.Scarecrow(), new(352, 139), -10, 1);

        PlantOrchard(new(107, 125), 5, 4);
        foreach (var pond in StarterLand.Plan.Ponds)
            GrowReeds(pond);
        var boat = Ruins.Rowboat();
        // The boats get their height from the water line, not from the ground below them.
        Put(_root, boat, new(21, WaterLine - 0.35f, 147), 60);
        Put(_root, boat, new(356, WaterLine - 0.35f, 113), 200);
    }

    private void PlantOrchard(Vector2 corner, int columns, int rows)
    {
        const float apart = 5.2f;
        Mesh[] trees = [Plants.FruitTree(23), Plants.FruitTree(24)];
        for (var i = 0; i < columns * rows; i++)
        {
            // Column and row come from i: with 5 columns, tree 7 is in column 2 of row 1, so 10.4
            // and 5.2 from the corner before the random shift. columns must not be zero.
            var place = corner + new Vector2(i % columns, i / columns) * apart + new Vector2(Spread(0.6f), Spread(0.6f));
            if (IsFree(place, 1))
                Grow(trees, place, 0.9f, 1.2f);
            // Added after the test, and even where no tree grew, so gaps in the orchard are
            // recorded as well.
            _yards.Add((place, 2.5f));
        }
    }

    /// <summary>Plants rows of crops, with some gaps.</summary>
    private void Sow(LandPlan.Field field)
    {
        const float row = 2.3f, piece = 6;
        var (min, max) = field.Bounds;
        // The margins keep crops off the edges: a field 30 wide gets pieces at 4.5, 10.5, 16.5 and
        // 22.5 from its low side. One that is 7.5 wide or less, or 4 deep or less, gets none.
        for (var z = min.Y + 2.5f; z < max.Y - 1.5f; z += row)
            for (var x = min.X + 4.5f; x < max.X - 3; x += piece)
                if (_random.NextSingle() > 0.12f && IsClear(new(x, z), 1))
                    Grow(_crops[_random.Next(2)], new(x, z), 0, 1);
    }

    /// <summary>Plants reeds in groups along the edge of the water.</summary>
    private void GrowReeds(LandPlan.Pond pond)
    {
        // Sixty is the number of tries, not of plants, since many places fail the test below.
        for (var i = 0; i < 60; i++)
        {
            var turn = _random.NextSingle() * MathF.Tau;
            var place = pond.Place + new Vector2(MathF.Sin(turn), MathF.Cos(turn)) * (pond.Radius + Spread(5));
            // The height keeps reeds to a narrow band of the bank. The sine passes on three arcs
            // around the pond, a little over half of the circle, and the X of the pond turns these
            // arcs so that ponds differ.
            if (HeightAt(place) is > -2.35f and < -1.5f && MathF.Sin(turn * 3 + pond.Place.X) > -0.1f)
                Grow(_reeds, place, 0.8f, 1.3f);
        }
    }

    /// <summary>Goes along a line, and calls back with the middle and the rotation of each piece.</summary>
    private static void LineUp(Vector2[] line, float piece, Action<Vector2, float> put)
    {
        // Starts at the second point, so a line with a single point puts nothing.
        for (var i = 1; i < line.Length; i++)
        {
            var (from, way) = (line[i - 1], line[i] - line[i - 1]);
            // The count is rounded and the pieces are spread evenly, so the real spacing differs
            // from piece. From (70, 211) to (88, 212) is about 18, which at 3.4 gives 5 pieces 3.6
            // apart. A short stretch still gets one.
            var count = Math.Max((int)MathF.Round(way.Length() / piece), 1);
            // The half step centres each piece in its share. A stretch along +X has yaw 90, so its
            // pieces get 0: their models must be long in X.
            for (var k = 0; k < count; k++)
                put(from + way * ((k + 0.5f) / count), YawOf(way) - 90);
        }
    }
}
