using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

public class TerrainGridTests
{
    [Fact]
    public void A_new_terrain_is_flat_and_knows_one_kind_of_ground()
    {
        var terrain = Terrains.Create(5, 4);
        Assert.Equal([0, 0, 255, 0], Terrains.BytesOf(terrain.HeightMap.TypeCells.Slice(7, 1)));
        Assert.All(terrain.NavMap.Cells.AsSpan().ToArray(), cell => Assert.Equal((0, 31), (cell.ObstacleCount, cell.Data)));
        Assert.Equal(0, terrain.TypeData.GetTypeId("Base"));
        Assert.Equal(-1, terrain.TypeData.GetTypeId("Grass"));
        Assert.Equal(1, terrain.TypeData.RequireTypeId("Grass"));
        Assert.Equal(1, terrain.TypeData.RequireTypeId("Grass"));

        // A name after a gap in the table is not found. An id beyond the table is no kind of ground.
        terrain.TypeData.TerrainTypes[5] = new TerrainType(5, TerrainType.Flags.Ocean, "Sea");
        Assert.Equal(-1, terrain.TypeData.GetTypeId("Sea"));
        Assert.False(terrain.TypeData.GetTypeById(255).IsValid);
    }

    [Fact]
    public void Sizes_are_kept_within_reason()
    {
        var terrain = Terrains.Create(3000, -5);
        Assert.Equal(new Int2(2048, 0), terrain.Size);
        Assert.False(terrain.IsLoaded);
    }

    [Theory]
    [InlineData(2, 8)]
    [InlineData(1.5, 7)]
    [InlineData(0.5, 1)]
    public void Heights_lie_on_the_centres_and_straight_between_them_at_any_scale(double scale, int rows)
    {
        var terrain = Terrains.Create(8, rows, scale);
        Terrains.Shape(terrain, cell => cell.PackedX * 40 - cell.PackedY * 25 + cell.PackedX * cell.PackedY);

        for (var i = 0; i < 8 * rows; i++)
        {
            var cell = terrain.HeightMap.FromIndex(i);
            var centre = terrain.CellToWorld(cell).ToFloatVector3();
            Assert.Equal(terrain.HeightMap.HeightCells[i].FloatHeight, terrain.GetHeightAt(centre), 0.01f);
            Assert.Equal(cell, terrain.WorldToCell(centre));
        }

        var a = terrain.CellToWorld(3, rows / 2).ToFloatVector3();
        var b = terrain.CellToWorld(4, rows / 2).ToFloatVector3();
        Assert.Equal((terrain.GetHeightAt(a) + terrain.GetHeightAt(b)) / 2, terrain.GetHeightAt((a + b) / 2), 0.01f);
    }

    [Fact]
    public void A_normal_leans_down_the_slope()
    {
        var terrain = Terrains.Create(8, 8, 2);
        Assert.Equal(Vector3.UnitY, terrain.HeightMap.ComputeLocalNormalF(new PointH(3, 3)));

        // The ground rises by one for every two units to the right.
        Terrains.Shape(terrain, cell => (int)(cell.ToFloat2().X * 32));
        var normal = terrain.HeightMap.ComputeLocalNormalF(new PointH(3, 3));
        Assert.True(Vector3.Distance(Vector3.Normalize(new Vector3(-1, 2, 0)), normal) < 0.01f, $"{normal}");
    }

    [Fact]
    public void A_rectangle_is_reset_or_copied_only_where_it_meets_the_terrain()
    {
        var source = Terrains.Create(6, 6);
        source.TypeData.RequireTypeId("Grass");
        Terrains.Shape(source, _ => 64);
        var terrain = Terrains.Create(6, 6);

        terrain.CopyHeightmapFrom(source, new RectInt(-2, 4, 5, 9));
        Assert.Equal(3 * 2, Count(64));
        Assert.Equal(64, terrain.HeightMap.HeightCells[terrain.HeightMap.ToIndex(new PointH(2, 5))].Height);
        Assert.Equal(1, terrain.TypeData.GetTypeId("Grass"));

        terrain.ResetHeightmap(new RectInt(1, 5, 100, 100));
        Assert.Equal(4, Count(64));
        terrain.ResetHeightmap(new RectInt(50, 50, 2, 2));
        Assert.Equal(4, Count(64));

        int Count(int height)
        {
            var count = 0;
            foreach (var cell in terrain.HeightMap.HeightCells)
                count += cell.Height == height ? 1 : 0;

            return count;
        }
    }

    [Fact]
    public void The_range_of_heights_always_holds_zero()
    {
        var terrain = Terrains.Create(5, 5);
        Terrains.Shape(terrain, cell => 100 + cell.PackedX);
        Assert.Equal(new HTerrainSystem.HeightMetaData(0, 104), terrain.ComputeHeightMetadata());
        Terrains.Shape(terrain, cell => -100 - cell.PackedY);
        Assert.Equal(new HTerrainSystem.HeightMetaData(-104, 0), terrain.ComputeHeightMetadata());
    }

    [Fact]
    public void Listeners_hear_of_changes_in_order_until_one_fails()
    {
        var terrain = Terrains.Create(2, 2);
        var heard = new List<string>();
        using var log = new LogRecorder();
        log.Expect("oops");
        var first = new Listener(() => heard.Add("first"), () => heard.Add("first before"));
        var failing = new Listener(() => throw new InvalidOperationException("oops"), () => { });
        terrain.RegisterChangeListener(first, true);
        terrain.RegisterChangeListener(failing, true);
        terrain.RegisterChangeListener(new Listener(() => heard.Add("last"), () => heard.Add("last before")), true);

        terrain.NotifyTerrainChanging();
        Assert.Equal(0, terrain.Version);
        terrain.NotifyTerrainChanged();
        Assert.Equal(["first before", "last before", "first"], heard);
        Assert.Equal(1, terrain.Version);

        terrain.RegisterChangeListener(failing, false);
        terrain.NotifyTerrainChanged();
        Assert.Equal(["first", "last"], heard[3..]);
    }

    private sealed class Listener(Action changed, Action changing) : ITerrainChangingListener
    {
        public void NotifyChange() => changed();
        public void NotifyChanging() => changing();
    }
}
