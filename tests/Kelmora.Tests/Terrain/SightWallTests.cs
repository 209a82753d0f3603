using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>Walls that are not part of the ground.</summary>
public class SightWallTests
{
    private readonly SightLand _land = new(40, 40);

    [Fact]
    public void A_wall_hides_the_land_behind_it_while_it_is_switched_on()
    {
        using var world = new TestWorld();
        var wall = AddWall(world);
        wall.Range = new(-4, -0.05f, 8, 0.1f);  // thinner than any cell
        wall.Height = 5;
        _land.Look(1, SightLand.PlaceOf(20, 14), 16);

        wall.RegisterToLOSSystem(_land.System);
        _land.Update();
        Assert.Equal((255, 0), (_land.Seen(20, 16), _land.Seen(20, 21)));

        wall.Enabled = false;
        _land.Update();
        Assert.Equal((255, 255), (_land.Seen(20, 16), _land.Seen(20, 21)));
        Assert.Equal(0, _land.System.GetObstructionHeightAt(20, 18));
    }

    [Fact]
    public void A_turned_wall_raises_a_diamond_and_the_higher_of_two_counts()
    {
        using var world = new TestWorld();
        var tower = AddWall(world);
        tower.Range = new(-4, -4, 8, 8);
        tower.Transform.Rotation = Turn.Euler(0, 45, 0);
        tower.Height = 3;
        var mast = AddWall(world);
        mast.Height = 9;
        tower.RegisterToLOSSystem(_land.System);
        mast.RegisterToLOSSystem(_land.System);
        _land.Update();

        Assert.Equal((3, 9, 3), (HeightAt(-4, 0), HeightAt(0, 0), HeightAt(4, 0)));
        Assert.Equal((0, 0), (HeightAt(-4, 4), HeightAt(4, -4)));

        float HeightAt(float x, float z)
        {
            var cell = _land.System.WorldGToCell(LOSSystem.WorldToLos(SightLand.PlaceOf(20, 18) + new Vector2(x, z)));
            return _land.System.GetObstructionHeightAt(cell.X, cell.Y);
        }
    }

    [Fact]
    public void A_wall_waits_for_the_land_unless_it_is_switched_off_before()
    {
        using var world = new TestWorld();
        var later = new LOSSystem();
        var (stays, goes) = (AddWall(world), AddWall(world));
        stays.RegisterToLOSSystem(later);
        goes.RegisterToLOSSystem(later);
        goes.Enabled = false;
        later.Initialise(1, new(40, 40), SightLand.Scale);
        world.Step();
        world.Step();
        Assert.Equal(1, later.Blockers.Count);
    }

    private static LOSHeightBlocker AddWall(TestWorld world)
    {
        var wall = world.Add<LOSHeightBlocker>();
        var place = SightLand.PlaceOf(20, 18);
        wall.Transform.Position = new(place.X, 0, place.Y);
        return wall;
    }
}
