using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using Kelmora.Terrain;
using ToggleRange = Kelmora.Terrain.HTE_ComponentBase.ToggleRange;

namespace Kelmora.Tests.Terrain;

/// <summary>What each kind of edit does to flat land of 64 x 64 cells, 2 units apart.</summary>
public sealed class EditKindTests : IDisposable
{
    private static readonly Vector3 Middle = new(64, 3, 55);

    private readonly TestWorld _world = new();
    private readonly HTerrainData _land = Terrains.Create(64, 64);
    private readonly HTEApplier _applier;
    private readonly HTerrainLayer _rock = new() { Name = "Rock", Flags = TerrainType.Flags.Cliff, Fringe = 0.3f };

    public EditKindTests()
    {
        _world.Step(2);
        _applier = _world.Add<HTEApplier>("land");
        _applier.Terrain = _land;
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    // Half the height at the range, and nothing at twice the range.
    [InlineData(0, 0, 3), InlineData(0, 10, 1.5), InlineData(0, 20, 0)]
    // With this sharpness, the mound ends almost like a wall at its range.
    [InlineData(0.9, 8, 3), InlineData(0.9, 12, 0)]
    public void A_mound_fades_with_the_distance(float sharpness, float distance, float height)
    {
        Add(new HTE_Mound { Range = new(new ToggleRange(10), sharpness) });
        Assert.Equal(height, _land.GetHeightAt(Middle + new Vector3(distance, 0, 0)), 0.2f);
    }

    [Fact]
    public void A_mound_moves_only_ground_within_its_height_window()
    {
        Terrains.Shape(_land, cell => cell.PackedX < 32 ? 0 : 64);
        _land.Save();
        var layer = new HTerrainDataLayer { SourceData = _land };
        _applier.Terrain = layer;
        layer.RequireLoaded();
        Add(new HTE_Mound { Range = 10, HeightMask = new(1.5f, ToggleRange.Off) });
        Assert.Equal(0, layer.GetHeightAt(Middle - new Vector3(4, 0, 0)));
        Assert.InRange(layer.GetHeightAt(Middle + new Vector3(4, 0, 0)), 2.5f, 3);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Paint_reaches_to_its_range_and_thins_out(bool toOutline)
    {
        Add(new HTE_Paint { Layer = _rock, Range = 10, UseComplexEdging = toOutline });
        var rock = _land.TypeData.GetTypeId("Rock");
        Assert.Equal(TerrainType.Flags.Cliff, _land.TypeData.GetTypeById(rock).Type);
        for (var i = 0; i < _land.HeightMap.TypeCells.Length; i++)
        {
            var cell = _land.HeightMap.TypeCells[i];
            var inside = 10 - Vector2.Distance(_land.HeightMap.FromIndex(i).ToFloat2() * 2, new Vector2(Middle.X, Middle.Z));
            Assert.Equal(inside > 0 ? rock : 0, cell.Id);
            if (!toOutline)
                Assert.Equal(inside > 0 ? Math.Clamp(MathF.Max(inside / 2, 0.3f) * 255, 0, 255) : 255, cell.Intensity, 1f);
            else if (MathF.Abs(inside) > 2.01f)
                Assert.Equal(255, cell.Intensity);
            else if (MathF.Abs(inside) < 1)
                Assert.InRange(cell.Intensity, 0, 254);
        }
    }

    [Fact]
    public void A_square_is_the_same_as_a_polygon_and_as_a_mesh()
    {
        var polygon = Add(new HTE_Polygon { PaintLayer = _rock, Polygon = Polygon(new(-8.7f, 8.7f), new(8.7f, 8.7f), new(8.7f, -8.7f), new(-8.7f, -8.7f)) });
        var cells = (Terrains.BytesOf(_land.HeightMap.HeightCells), Terrains.BytesOf(_land.HeightMap.TypeCells));
        Assert.Equal(3, _land.GetHeightAt(Middle), 0.05f);
        Assert.Equal(255, GetType(0).Intensity);
        Assert.InRange(GetType(8.6f).Intensity, 1, 254);

        polygon.SceneObject.Active = false;
        var mesh = new HTE_Mesh { PaintLayer = _rock };
        Add(mesh, new MeshFilter { Mesh = EditStackTests.Square(8.7f, 0) });
        Assert.Equal(cells.Item1, Terrains.BytesOf(_land.HeightMap.HeightCells));
        Assert.All(
            cells.Item2.Zip(Terrains.BytesOf(_land.HeightMap.TypeCells)), pair => Assert.InRange(pair.First - pair.Second, -1, 1));
    }

    [Fact]
    public void A_polygon_that_crosses_itself_leaves_out_what_it_encloses_twice()
    {
        // Two overlapping squares, drawn as one polygon.
        Add(new HTE_Polygon
        {
            Polygon = Polygon(
                new(-20, 10), new(8, 10), new(8, -10), new(-20, -10), new(-20, 9), new(-8, 9), new(20, 9), new(20, -9), new(-8, -9), new(-8, 9), new(-20, 9)),
        });
        Assert.Equal(3, _land.GetHeightAt(Middle - new Vector3(14, 0, 0)), 0.05f);
        Assert.Equal(0, _land.GetHeightAt(Middle), 0.05f);
        Assert.Equal(3, _land.GetHeightAt(Middle + new Vector3(14, 0, 0)), 0.05f);
    }

    [Fact]
    public void A_deformed_outline_is_a_cliff_known_on_both_sides()
    {
        Add(new HTE_Polygon { Deformation = new(0.5f), Polygon = Polygon(new(-8.7f, 8.7f), new(8.7f, 8.7f), new(8.7f, -8.7f), new(-8.7f, -8.7f)) });
        var edges = 0;
        for (var i = 0; i < _land.HeightMap.CliffCells.Length; i++)
        {
            var cell = _land.HeightMap.FromIndex(i);
            for (var way = 0; way < PointH.Directions.Length; way++)
            {
                if (((int)_land.HeightMap.CliffCells[i].MaskTop >> way & 1) == 0)
                    continue;

                edges++;
                var beyond = _land.HeightMap.CliffCells[_land.HeightMap.ToIndex(cell + PointH.Directions.Points[way])];
                Assert.NotEqual(0, (int)beyond.Mask >> ((way + 3) % 6) & 1);
                Expect.More(_land.HeightMap.HeightCells[i].Height, 60);
            }
        }

        Assert.InRange(edges, 60, 120);
    }

    [Theory, InlineData(2.5f), InlineData(4)]
    public void A_bent_road_has_one_width_and_no_gaps(float radius)
    {
        var spline = new SplineBase
        {
            Space = SplineBase.Spaces.Local,
            InterpolationMode = SplineBase.InterpolationModes.Rounded,
            Nodes = [new(new(-40, 0, 0), Vector3.UnitX, 1), new(new(10, 0, 30), Vector3.UnitZ)],
            EntryPoints = [0],
        };
        spline.UpdateCacheValues();
        Add(new HTE_Spline { Spline = spline, Radius = radius }, spline);
        var walker = new SplineBase.Walker(spline, 0, 0);
        for (walker.MoveForward(4); walker.DistanceToNext > 6; walker.MoveForward(0.5f))
        {
            var (place, along) = (walker.GetPosition() + Middle, walker.GetForward());
            var side = new Vector3(along.Z, 0, -along.X);
            Assert.Equal(96, HeightOf(place));
            Assert.Equal(96, HeightOf(place + side * (radius - 1.2f)));
            Assert.Equal(0, HeightOf(place + side * (radius + 1.3f)));
            Assert.Equal(0, HeightOf(place - side * (radius + 1.3f)));
        }

        int HeightOf(Vector3 place) => _land.HeightMap.HeightCells[_land.HeightMap.ToIndex(_land.WorldToCell(place))].Height;
    }

    [Fact]
    public void Water_runs_the_same_way_for_the_same_seed_and_stays_in_reach()
    {
        Add(new HTE_Mound { Range = 20 });
        var rain = Add(new HTE_Erosion { seed = 5, Range = 8, ParticleLength = 10, Layers = [new(_rock, 0.4f)] });
        var first = Terrains.BytesOf(_land.HeightMap.HeightCells);
        _applier.ApplyEffectors();
        Assert.Equal(first, Terrains.BytesOf(_land.HeightMap.HeightCells));
        Assert.Contains(_land.HeightMap.TypeCells.AsSpan().ToArray(), cell => cell.Id != 0);

        rain.SceneObject.Active = false;
        var changed = 0;
        for (var i = 0; i < _land.HeightMap.HeightCells.Length; i++)
        {
            if (BitConverter.ToInt16(first, i * 2) == _land.HeightMap.HeightCells[i].Height)
                continue;

            changed++;
            var place = _land.HeightMap.FromIndex(i).ToFloat2() * 2;
            Assert.InRange(Vector2.Distance(place, new Vector2(Middle.X, Middle.Z)), 0, 8 + 10 * 2 + 2);
        }

        Expect.More(changed, 50);
    }

    [Theory]
    // Noise is 0 at whole coordinates: the border stays, and full noise fades towards the middle grey.
    [InlineData(0.5f, 0.5f), InlineData(1.5f, 0.5f), InlineData(-1.5f, 0.5f)]
    public void Noise_bites_where_it_is_on(float intensity, float expected) =>
        Assert.Equal(expected, new HTE_ComponentBase.NoiseMasking(new ToggleRange(intensity)).Apply(0.5f, 4, 8, 1), 0.001f);

    private T Add<T>(T edit, params Component[] others) where T : HTE_ComponentBase
    {
        var owner = new SceneObject(typeof(T).Name);
        owner.Transform.Position = Middle;
        foreach (var other in others)
            owner.Add(other);

        if (edit is HTE_Polygon { Polygon: { } polygon })
            owner.Add(polygon);

        owner.Add(edit);
        owner.Transform.SetParent(_applier.Transform);
        return edit;
    }

    private static PolygonSmooth2D Polygon(params Vector2[] corners)
    {
        var polygon = new PolygonSmooth2D { Nodes = Array.ConvertAll(corners, corner => new PolygonSmooth2D.Node(corner)) };
        polygon.RecomputeCache();
        return polygon;
    }

    private PointH GetCell(float distance) => _land.WorldToCell(Middle + new Vector3(distance, 0, 0));

    private HTerrainSystem.HeightData.TypeCell GetType(float distance) =>
        _land.HeightMap.TypeCells[_land.HeightMap.ToIndex(GetCell(distance))];
}
