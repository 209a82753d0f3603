using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class HexTests
{
    [Fact]
    public void Offsets_add_subtract_and_repeat_in_either_row()
    {
        Assert.Equal(new PointH(1, 2), new PointH(0, 1) + new PointH(0, 1));
        Assert.Equal(new PointH(4, 1), new PointH(3, 1) + HexDirections.Get(1));
        Assert.Equal(new PointH(0, 1), new PointH(1, 2) - new PointH(0, 1));
        Assert.Equal(new PointH(1, 3), new PointH(0, 1) * 3);
        Assert.Equal(new PointH(-2, -3), new PointH(-1, -1) * 3);
        Assert.Equal(PointH.Zero, new PointH(5, 7) * 0);

        for (var i = 0; i < PointH.Directions.Length; i++)
            Assert.Equal(PointH.Directions.Points[i], HexDirections.Directions[i]);
    }

    [Fact]
    public void A_position_belongs_to_the_cell_with_the_nearest_centre()
    {
        var checkedCount = 0;
        for (var i = -300; i <= 300; i++)
        {
            for (var j = -300; j <= 300; j++)
            {
                var position = new Int2(i * 13 + 5, j * 13 + 2);
                var place = (Vector2)position / 1000;
                if (!FindNearest(place, out var nearest))
                    continue;

                checkedCount++;
                Assert.Equal(nearest, PointH.FromFloat(place));
                Assert.Equal(nearest, PointH.FromInt(position, 1000));
                Assert.Equal(nearest, new PointH(new XVector2(XReal.Create(place.X), XReal.Create(place.Y))));
            }
        }

        Assert.InRange(checkedCount, 350_000, int.MaxValue);

        // Positions so close to an edge that rounding decides are left out.
        static bool FindNearest(Vector2 place, out PointH nearest)
        {
            nearest = default;
            float best = float.MaxValue, second = float.MaxValue;
            int row = (int)MathF.Floor(place.Y / 0.8660254f), column = (int)MathF.Floor(place.X);
            for (var y = row - 1; y <= row + 2; y++)
            {
                for (var x = column - 2; x <= column + 2; x++)
                {
                    var distance = Vector2.Distance(new PointH(x, y).ToFloat2(), place);
                    if (distance < best)
                        (second, best, nearest) = (best, distance, new PointH(x, y));
                    else if (distance < second)
                        second = distance;
                }
            }

            return second - best > 0.001f;
        }
    }

    [Fact]
    public void Weights_rebuild_the_position_from_three_cells()
    {
        var size = new Int2(8, 8);
        HexHelper.GetBarycentricCoordsClamped(At(0.25f, 0.2f), size, out var px, out var py, out var pz, out var weights);
        Assert.Equal((new PointH(1, 0), new PointH(0, 1), new PointH(0, 0)), (px, py, pz));
        Assert.Equal(0.1345f, weights.X.ToFloat(), 0.0001f);

        // The first half cell of an odd row belongs to a triangle of the row above.
        HexHelper.GetBarycentricCoordsClamped(At(0.3f, 1.6f), size, out px, out py, out pz, out weights);
        Assert.Equal((new PointH(0, 2), new PointH(0, 1), new PointH(1, 2)), (px, py, pz));

        // To the left and right of the grid the plane of its last cells is continued.
        foreach (var place in new Vector2[] { new(3.3f, 4.1f), new(2.9f, 3.2f), new(0, 0), new(9.5f, 2), new(-3, 6.7f) })
        {
            HexHelper.GetBarycentricCoordsClamped(At(place.X, place.Y), size, out px, out py, out pz, out weights);
            var rebuilt = px.ToFloat2() * weights.X.ToFloat() + py.ToFloat2() * weights.Y.ToFloat() + pz.ToFloat2() * weights.Z.ToFloat();
            Assert.True(Vector2.Distance(place, rebuilt) < 0.001f, $"{place} became {rebuilt}");
            Assert.Equal(XReal.One, weights.X + weights.Y + weights.Z);
            Assert.All(new[] { px, py, pz }, cell => Assert.True(cell is { PackedX: >= 0 and < 8, PackedY: >= 0 and < 8 }));
        }

        static XVector2 At(float x, float y) => new(XReal.Create(x), XReal.Create(y));
    }

    [Theory]
    [InlineData(0, 0, 0, "(0, 0)")]
    [InlineData(0, 0, 1, "(-1, 0)(-1, 1)(0, 1)(1, 0)(0, -1)(-1, -1)(0, 0)")]
    [InlineData(3, 1, 1, "(2, 1)(3, 2)(4, 2)(4, 1)(4, 0)(3, 0)(3, 1)")]
    [InlineData(0, 0, 2, "(-2, 0)(-2, 1)(-1, 2)(0, 2)(1, 2)(1, 1)(2, 0)(1, -1)(1, -2)(0, -2)(-1, -2)(-2, -1)" +
                         "(-1, 0)(-1, 1)(0, 1)(1, 0)(0, -1)(-1, -1)(0, 0)")]
    public void An_area_is_walked_ring_by_ring_inwards(int x, int y, int size, string expected)
    {
        var cells = "";
        var iterator = new HexDirections.HexAreaIterator(new PointH(x, y), size);
        for (; iterator.Next(); cells += iterator.Current)
            Assert.True(iterator.IsValid);

        Assert.Equal(expected, cells);
        Assert.False(iterator.IsValid);
    }

    [Fact]
    public void A_range_holds_every_cell_of_the_circle_that_lies_in_the_rectangle()
    {
        var centre = new Vector2(5.2f, 6.1f);
        var rectangle = new RectInt(0, 3, 9, 30);
        var found = new HashSet<PointH>();
        var iterator = new HexDirections.RangeIterator(centre, 3, rectangle);
        for (var row = 0; row < iterator.IterationCount1; row++)
        {
            for (iterator.SetIterator1(iterator.Min.Y + row); iterator.Next2();)
                Assert.True(found.Add(iterator.Current) && rectangle.Contains(iterator.Current.PackedX, iterator.Current.PackedY));
        }

        // Half a cell short of the radius: the shift of odd rows is not counted.
        for (var y = 3; y < 33; y++)
        {
            for (var x = 0; x < 9; x++)
                Assert.True(Vector2.Distance(new PointH(x, y).ToFloat2(), centre) > 2.5f || found.Contains(new PointH(x, y)));
        }

        Expect.AtMost(new HexDirections.RangeIterator(centre, 3, new RectInt(0, 20, 9, 9)).IterationCount1, 0);
        Assert.Equal([4, 3, 3, 1], Array.ConvertAll([7, 8, 11, 12], HexDirections.RangeIterator.GetBatchCount));
    }

    [Theory]
    [InlineData(0, 0, 1, 0, "(1, 0)(2, 0)(3, 0)(4, 0)(5, 0)")]
    [InlineData(0.2f, 0.1f, 0.6f, 0.8f, "(0, 1)(1, 2)(2, 2)(1, 3)(2, 3)")]
    public void A_ray_crosses_its_cells_in_order(float x, float y, float dx, float dy, string expected)
    {
        var ray = new HexDirections.HexRayIterator(new Vector2(x, y), new Vector2(dx, dy));
        var cells = "";
        float last = 0;
        for (var i = 0; i < 5; i++, last = ray.LastDistance)
        {
            ray.Next();
            cells += ray.Current;
            Expect.AtLeast(ray.LastDistance, last);
        }

        Assert.Equal(expected, cells);
    }

    [Fact]
    public void A_ray_crosses_triangles_that_touch_it()
    {
        var listed = new HexDirections.TriRayIterator { Origin = new Vector2(0.2f, 0.1f), Direction = new Vector2(0.8f, 0.6f) };
        listed.Initialise();
        foreach (var triangle in new Int2[] { new(0, 0), new(1, 0), new(1, 1), new(2, 1), new(3, 1), new(4, 1) })
        {
            Assert.Equal(triangle, listed.Current);
            listed.Next();
        }

        for (var degrees = 7; degrees < 360; degrees += 15)
        {
            var (sin, cos) = MathF.SinCos(degrees * Scalar.ToRadians);
            var ray = new HexDirections.TriRayIterator { Origin = new Vector2(20.2f, 20.1f), Direction = new Vector2(cos, sin) };
            ray.Initialise();
            for (var i = 0; i < 30; i++, ray.Next())
            {
                ray.GetCorners(out var a, out var b, out var c);
                float sideA = SideOf(a), sideB = SideOf(b), sideC = SideOf(c);
                Expect.Less(MathF.Min(sideA, MathF.Min(sideB, sideC)), 0.01f);
                Expect.More(MathF.Max(sideA, MathF.Max(sideB, sideC)), -0.01f);
            }

            float SideOf(PointH cell)
            {
                var way = cell.ToFloat2() - ray.Origin;
                return way.X * ray.Direction.Y - way.Y * ray.Direction.X;
            }
        }
    }
}
