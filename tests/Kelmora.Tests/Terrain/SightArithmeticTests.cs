using Kelmora.Terrain;
using static Kelmora.Terrain.LOS;

namespace Kelmora.Tests.Terrain;

/// <summary>Calculations with whole numbers, which must give the same results on every device.</summary>
public class SightArithmeticTests
{
    private static readonly LOSSystem.Sizing Sizing = new(new(128, 128), 40);

    [Theory]
    [InlineData(-1, 0, 0)]
    [InlineData(-1, 1, 8191)]
    [InlineData(0, 1, 16382)]
    [InlineData(1, 1, 24573)]
    [InlineData(1, 0, 32764)]
    [InlineData(1, -1, 40955)]
    [InlineData(0, -1, 49146)]
    [InlineData(-1, -1, 57345)]
    [InlineData(0, 0, 0)]
    public void Directions_grow_clockwise_from_the_west(int x, int y, int angle) => Assert.Equal(angle, MathHelper.AngFromDXY(new(x, y)));

    [Theory]
    [InlineData(100, 200, 150, 250, true)]
    [InlineData(100, 200, 300, 400, false)]
    [InlineData(100, 200, 50, 90, false)]
    [InlineData(65000, 500, 100, 200, true)]
    public void Spans_overlap_where_they_share_a_direction(ushort aS, ushort aE, ushort bS, ushort bE, bool overlap)
    {
        Assert.Equal(overlap, MathHelper.IsAngleOverlap(aS, aE, bS, bE));
        Assert.Equal(overlap, MathHelper.IsAngleOverlap(bS, bE, aS, aE));
    }

    [Fact]
    public void Cells_and_rectangles_cover_a_span_around_their_middle()
    {
        Assert.Equal((29898, 35630),
            (HexGridHelper.GetStartAngle(new(100, 0), default, Sizing, false), HexGridHelper.GetEndAngle(new(100, 0), default, Sizing)));
        Assert.Equal((14562, 18202),
            (HexGridHelper.GetStartAngle(new(0, 100), default, Sizing, false), HexGridHelper.GetEndAngle(new(0, 100), default, Sizing)));
        Assert.Equal(28669, QuadGridHelper.GetStartAngleMinMax(new(10, -5), new(20, 5), false));
        Assert.Equal(36859, QuadGridHelper.GetStartAngleMinMax(new(10, -5), new(20, 5), true));
    }

    [Fact]
    public void The_middle_of_every_cell_lies_in_it_also_far_out()
    {
        for (var y = 0; y < 2048; y += 89)
            for (var x = 0; x < 2048; x += 97)
                Assert.Equal(new Int2(x, y), HexGridHelper.PosGToHGrid(HexGridHelper.HGridToPosG(new(x, y), 40), 40));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    [InlineData(8, 3)]
    [InlineData(99, 10)]
    [InlineData(110, 10)]
    [InlineData(111, 11)]
    [InlineData(uint.MaxValue, 65536)]
    public void Roots_are_rounded(uint value, int root) => Assert.Equal(root, LOSSystem.SqrtFastI(value));

    [Theory]
    [InlineData(1, 0, "bc0ef0")]
    [InlineData(-1, 0, "0ab0de")]
    [InlineData(0, -1, "000abc")]
    [InlineData(0, 1, "def000")]
    [InlineData(1, -1, "000bc0")]
    [InlineData(3, 0, "000000")]
    [InlineData(0, 0, "abcdef")]
    public void Moving_the_cells_leaves_new_ones_empty(int x, int y, string moved)
    {
        var cells = "abcdef".ToCharArray();
        LOSSystem.ApplyOffset<char>(cells, new(x, y), new(3, 2));
        Assert.Equal(moved, new string(cells).Replace('\0', '0'));
    }

    [Theory]
    [InlineData(128, 128, 17, 17)]
    [InlineData(100, 60, 13, 8)]
    public void There_are_chunks_to_spare(int width, int height, int columns, int rows) =>
        Assert.Equal(new Int2(columns, rows), new LOSSystem.Sizing(new(width, height), 40).ChunkSize);
}
