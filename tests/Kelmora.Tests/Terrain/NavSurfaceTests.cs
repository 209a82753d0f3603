using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>A flat land of 78 by 67 units, with a wall along x = 40 that leaves a gap at its northern end.</summary>
public class NavSurfaceTests
{
    private static readonly Vector3 West = new(20, 0, 20);
    private static readonly Vector3 East = new(60, 0, 20);

    private readonly List<Vector3> _corners = [];

    [Fact]
    public void The_way_leads_round_a_wall_and_keeps_off_it()
    {
        var nav = new NavSurface(MakeLand());
        Assert.True(nav.FindPath(West, East, NavAgent.Human, _corners));
        Assert.Equal((West, East), (_corners[0], _corners[^1]));
        Assert.InRange(GetLength(_corners), 2 * Vector2.Distance(new(20, 20), new(40, 48)) - 2, 2 * Vector2.Distance(new(20, 20), new(40, 52)) + 2);
        for (var i = 1; i < _corners.Count; i++)
            Assert.False(nav.Raycast(_corners[i - 1], _corners[i], NavAgent.Human, out _, out _));

        Assert.True(nav.Raycast(West, East, NavAgent.Human, out var border, out var normal));
        Assert.InRange(border.X, 37, 39.6f);
        Expect.Less(normal.X, -0.7f);
        Assert.False(nav.FindPath(West, new(900, 0, 20), NavAgent.Human, _corners));
        Assert.Empty(_corners);
    }

    [Fact]
    public void A_walker_who_cannot_reach_his_goal_gets_as_near_as_possible()
    {
        var land = MakeLand();
        for (var row = 28; row < 40; row++)
            land.NavMap.MarkObstacle(land.WorldToCell(new(40, 0, row * 2 * HTerrainSystem.TriAspect)), 1);
        var nav = new NavSurface(land);
        Assert.False(nav.FindPath(West, East, NavAgent.Human, _corners));
        Assert.True(nav.FindNearest(West, East, NavAgent.Human, out var nearest));
        Assert.True(nav.FindPath(West, nearest, NavAgent.Human, _corners));
        Assert.InRange(Vector3.Distance(nearest, new(40, 0, 20)), 0.5f, 3);
    }

    [Fact]
    public void A_walker_slides_along_a_wall_and_never_stands_in_it()
    {
        var nav = new NavSurface(MakeLand());
        var place = West;
        var step = new Vector3(0.07f, 0, 0.07f);
        for (var i = 0; i < 400; i++)
        {
            place = nav.Move(place, place + step, NavAgent.Zombie);
            Assert.True(nav.IsWalkable(place, NavAgent.Zombie));
        }
        // The wall stops the movement across it, but not the one along it.
        Assert.InRange(place.Z, 20 + 400 * step.Z * 0.8f, 20 + 400 * step.Z * 1.05f);

        // One long step ends at the same place as many short ones: at the wall, and not beyond it.
        var stopped = nav.Move(West, East, NavAgent.Human);
        Assert.InRange(stopped.X, 38, 40.6f);
        Assert.Equal(stopped, nav.Move(stopped, East, NavAgent.Human));
        Assert.True(nav.Sample(new(40, 0, 20), 5, NavAgent.Human, out var beside));
        Assert.True(nav.IsWalkable(beside, NavAgent.Human));
        Assert.InRange(Vector3.Distance(beside, new(40, 0, 20)), 0.3f, 2);
        Assert.False(nav.Sample(new(40, 0, 20), 0.1f, NavAgent.Human, out _));
    }

    [Fact]
    public void An_obstacle_stops_people_while_it_is_live_and_the_horde_only_on_request()
    {
        using var world = new TestWorld();
        var nav = new NavSurface(MakeLand());
        Vector3 from = new(10, 0, 30), to = new(30, 0, 30);
        var fence = world.Add<NavObstacle>();
        fence.Size = new(0.2f, 1, 20);
        fence.Transform.Position = new(20, 0, 30);
        Assert.Equal((true, false), (IsBarred(NavAgent.Human), IsBarred(NavAgent.Zombie)));
        fence.StopsZombies = true;
        Assert.True(IsBarred(NavAgent.Zombie));
        Assert.True(nav.FindPath(from, to, NavAgent.Human, _corners));
        Assert.InRange(GetLength(_corners), 2 * MathF.Sqrt(200), 2 * MathF.Sqrt(100 + 12 * 12));

        fence.Transform.Rotation = Turn.Euler(0, 90, 0);
        Assert.False(IsBarred(NavAgent.Human, from + new Vector3(0, 0, 3), to + new Vector3(0, 0, 3)));
        fence.Transform.Rotation = Quaternion.Identity;
        fence.Enabled = false;
        Assert.False(IsBarred(NavAgent.Human));
        Assert.True(nav.FindPath(from, to, NavAgent.Human, _corners));
        Assert.Equal(2, _corners.Count);

        bool IsBarred(NavAgent agent, Vector3? start = null, Vector3? end = null) => nav.Raycast(start ?? from, end ?? to, agent, out _, out _);
    }

    [Fact]
    public void Walks_between_any_places_stay_on_open_ground()
    {
        var land = MakeLand();
        var random = new Random(8);
        for (var i = 0; i < 60; i++)
            land.NavMap.MarkObstacle(new PointH(random.Next(40), random.Next(40)), 1);
        Terrains.Shape(land, _ => random.Next(0, 60));
        var nav = new NavSurface(land);
        for (var i = 0; i < 300; i++)
        {
            var agent = NavAgent.ById(i % 2);
            if (!nav.Sample(Pick(), 6, agent, out var from) || !nav.Sample(Pick(), 6, agent, out var to) || !nav.FindPath(from, to, agent, _corners))
                continue;
            Assert.Equal(land.GetHeightAt(from), from.Y, 0.02f);
            var place = from;
            foreach (var corner in _corners)
            {
                place = nav.Move(place, corner, agent);
                Assert.True(Vector3.Distance(place, corner) < 0.1f, $"From {from} to {to}: stuck at {place} on the way to {corner}.");
            }
        }

        Vector3 Pick() => new(random.NextSingle() * 78, 0, random.NextSingle() * 67);
    }

    private static HTerrainData MakeLand()
    {
        var land = Terrains.Create(40, 40);
        for (var row = 0; row < 28; row++)
            land.NavMap.MarkObstacle(land.WorldToCell(new(40, 0, row * 2 * HTerrainSystem.TriAspect)), 1);
        return land;
    }

    private static float GetLength(List<Vector3> corners)
    {
        var length = 0f;
        for (var i = 1; i < corners.Count; i++)
            length += Vector2.Distance(corners[i - 1].XZ(), corners[i].XZ());
        return length;
    }
}
