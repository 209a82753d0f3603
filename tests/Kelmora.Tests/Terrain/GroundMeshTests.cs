using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>The mesh of the ground that rays can hit.</summary>
public sealed class GroundMeshTests : IDisposable
{
    private const int Deep = -80;

    private readonly TestWorld _world = new();

    public GroundMeshTests()
    {
        _world.Log.Expect("Failed to find layer");
        _world.Log.Expect("TERRAIN_DYNAMICLAYERS");
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void All_of_a_flat_land_is_covered_once()
    {
        var mesh = MakeMesh(12, 9, (_, _) => true).Mesh!;
        Assert.Equal(12 * 9, mesh.VertexCount);
        Assert.Equal(2 * 11 * 8 * 3, mesh.Indices.Length);
        Assert.Equal(11 * 8 * 2 * MathF.Sqrt(3), AreaOf(mesh), 0.5f);
        Assert.Equal(0, MakeMesh(12, 9, (_, _) => false).Mesh!.VertexCount);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.25f)]
    public void The_border_runs_between_the_cells(float interpolation)
    {
        // The mesh covers everything left of a column, and as much of the space up to the next one as was requested.
        var mesh = MakeMesh(20, 20, (x, _) => x < 10, ground => ground.Interpolation = interpolation).Mesh!;
        foreach (var place in mesh.Positions)
            Assert.InRange(place.X, 0, 2 * (9.5f + interpolation) + 0.01f);
        Assert.Contains(mesh.Positions.ToArray(), place => MathF.Abs(place.X - 2 * (9 + interpolation)) < 0.01f);
        foreach (var (a, b, c) in Triangles(mesh))
            Expect.More(Vector3.Cross(b - a, c - a).Y, 0);
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(11, true)]
    public void Islands_up_to_a_size_are_left_out(int length, bool stays)
    {
        // A crooked island beside the mainland, on a land of 1000 cells.
        var mesh =
            MakeMesh(50, 20, (x, y) => y < 8 || (y == 12 && x >= 20 && x < 25) || (y == 13 && x >= 24 && x < 19 + length),
                ground => ground.AreaFilter = 0.01f).Mesh!;
        Assert.Equal(stays, mesh.Positions.ToArray().Any(place => place.Z > 9 * 2));
    }

    [Fact]
    public void A_ray_hits_the_ground_as_it_was_when_the_mesh_was_made()
    {
        var ground = MakeMesh(20, 20, (_, _) => true);
        var collider = ground.Get<MeshCollider>()!;
        Assert.Same(ground.Get<MeshFilter>()!.Mesh, collider.Mesh);
        Assert.True(Colliders.Raycast(new(new(15, 10, 15), -Vector3.UnitY), -1, out var hit));
        Assert.Equal(0, hit.Point.Y, 0.01f);

        var land = ground.TerrainVisuals!.Terrain!;
        Terrains.Shape(land, _ => 64);
        land.NotifyTerrainChanged();
        Assert.True(ground.IsDirty);
        ground.Rebuild();
        Assert.True(Colliders.Raycast(new(new(15, 10, 15), -Vector3.UnitY), -1, out hit));
        Assert.Equal(2, hit.Point.Y, 0.01f);
    }

    private HTerrainCollider MakeMesh(int width, int height, Func<int, int, bool> isLand, Action<HTerrainCollider>? set = null)
    {
        var land = Terrains.Create(width, height);
        Terrains.Shape(land, cell => isLand(cell.PackedX, cell.PackedY) ? 0 : Deep);
        var visuals = _world.Add<HTerrainVisuals>();
        visuals.Initialise(land);
        var ground = _world.Add<HTerrainCollider>();
        ground.SceneObject.Add<MeshFilter>();
        ground.SceneObject.Add<MeshCollider>();
        ground.TerrainVisuals = visuals;
        set?.Invoke(ground);
        ground.Rebuild();
        return ground;
    }

    private static IEnumerable<(Vector3 A, Vector3 B, Vector3 C)> Triangles(Mesh mesh)
    {
        var (places, indices) = (mesh.Positions.ToArray(), mesh.Indices.ToArray());
        for (var i = 0; i < indices.Length; i += 3)
            yield return (places[indices[i]], places[indices[i + 1]], places[indices[i + 2]]);
    }

    private static float AreaOf(Mesh mesh) => Triangles(mesh).Sum(at => Vector3.Cross(at.B - at.A, at.C - at.A).Length() / 2);
}
