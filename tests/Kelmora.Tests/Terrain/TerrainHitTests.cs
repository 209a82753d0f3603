using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

public class TerrainHitTests
{
    [Theory]
    [InlineData(0, -1, 0)]
    [InlineData(1, -1, 0)]
    [InlineData(0, -0.3f, 1)]
    [InlineData(0, -0.3f, -1)]
    [InlineData(-2, -0.7f, 0.4f)]
    public void A_ray_hits_flat_ground_where_it_reaches_its_height(float x, float y, float z)
    {
        var terrain = Terrains.Create(64, 64);
        Terrains.Shape(terrain, _ => 96);
        var ray = new Ray(new Vector3(60, 9, 50), new Vector3(x, y, z));
        Assert.True(terrain.Hittest(ray, out var hit, 100));

        var distance = 6 / -ray.Direction.Y;
        Assert.Equal(distance, hit.Distance.ToFloat(), 0.001f);
        Expect.Less(Vector3.Distance(ray.Origin + ray.Direction * distance, hit.Position.ToFloatVector3()), 0.01f);
        Assert.Equal(1, hit.BC.X.ToFloat() + hit.BC.Y.ToFloat() + hit.BC.Z.ToFloat(), 0.001f);

        // The ground is too far away, behind the ray, or above its start.
        Assert.False(terrain.Hittest(ray, out _, distance - 0.1f));
        Assert.False(terrain.Hittest(new Ray(ray.Origin, -ray.Direction), out _, 1000));
        Assert.False(terrain.Hittest(new Ray(ray.Origin - Vector3.UnitY * 8, ray.Direction), out _, 1000));
    }

    [Fact]
    public void Rays_agree_with_a_test_of_every_triangle()
    {
        var terrain = Terrains.Create(20, 17, 1.5);
        var random = new Random(3);

        // The land is low at its border, so that rays from outside arrive above the ground.
        Terrains.Shape(terrain, cell => cell is { PackedX: > 0 and < 19, PackedY: > 0 and < 16 } ? random.Next(0, 160) : 0);
        var triangles = GetTriangles(terrain);
        float[] steps = [-1, 0, 0, 1];
        var hits = 0;
        for (var i = 0; i < 5_000; i++)
        {
            // Every second ray is upright, or parallel to an axis or a diagonal.
            var origin = new Vector3(Next(-5, 35), Next(5.1f, 15), Next(-5, 27));
            var direction = i % 2 == 0
                ? new Vector3(Next(-1, 1), Next(-1, 0.1f), Next(-1, 1))
                : new Vector3(steps[random.Next(4)], -Next(0.05f, 1), steps[random.Next(4)]);
            var ray = new Ray(origin, Vector3.Normalize(direction));

            // When a ray only touches a corner or the border, both answers are right.
            var distance = terrain.Hittest(ray, out var hit, 200) ? hit.Distance.ToFloat() : 1000;
            float expected = FindNearest(triangles, ray, 0), touched = FindNearest(triangles, ray, 2e-3f);
            Assert.True(
                MathF.Abs(distance - expected) < 0.05f || MathF.Abs(distance - touched) < 0.05f,
                $"ray {i} {ray}: {distance} in place of {expected} or {touched}");
            hits += distance < 1000 ? 1 : 0;
        }

        Assert.InRange(hits, 1_000, 4_900);

        float Next(float min, float max) => min + random.NextSingle() * (max - min);
    }

    private static float FindNearest(List<(Vector3 Corner, Vector3 E1, Vector3 E2)> triangles, Ray ray, float seam)
    {
        float nearest = 1000;
        foreach (var (corner, e1, e2) in triangles)
        {
            var h = Vector3.Cross(ray.Direction, e2);
            var det = Vector3.Dot(e1, h);
            var s = ray.Origin - corner;
            var u = Vector3.Dot(s, h) / det;
            var q = Vector3.Cross(s, e1);
            var v = Vector3.Dot(ray.Direction, q) / det;
            var t = Vector3.Dot(e2, q) / det;
            if (u >= -seam && v >= -seam && u + v <= 1 + seam && t >= 0)
                nearest = MathF.Min(nearest, t);
        }

        return nearest;
    }

    private static List<(Vector3 Corner, Vector3 E1, Vector3 E2)> GetTriangles(HTerrainSystem terrain)
    {
        var triangles = new List<(Vector3, Vector3, Vector3)>();
        for (var i = 0; i < terrain.HeightMap.HeightCells.Length; i++)
        {
            // The two triangles to the right of each cell, above and below.
            var cell = terrain.HeightMap.FromIndex(i);
            Add(cell, cell + HexDirections.Get(0), cell + HexDirections.Get(1));
            Add(cell, cell + HexDirections.Get(1), cell + HexDirections.Get(2));
        }

        return triangles;

        void Add(PointH a, PointH b, PointH c)
        {
            var grid = terrain.HeightMap.Grid;
            if (grid.IsInBounds(a) && grid.IsInBounds(b) && grid.IsInBounds(c))
                triangles.Add((ToPoint(a), ToPoint(b) - ToPoint(a), ToPoint(c) - ToPoint(a)));
        }

        Vector3 ToPoint(PointH cell)
        {
            var place = terrain.CellToWorld(cell).ToFloatVector3();
            return place with { Y = terrain.HeightMap.HeightCells[terrain.HeightMap.ToIndex(cell)].FloatHeight };
        }
    }
}
