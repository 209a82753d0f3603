using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>What the component makes of a terrain, without a graphics card to draw it.</summary>
public sealed class TerrainVisualsTests : IDisposable
{
    private readonly TestWorld _world = new();

    public TerrainVisualsTests()
    {
        // Layers and shaders aren't needed to count the tiles of a land.
        _world.Log.Expect("Failed to find layer");
        _world.Log.Expect("TERRAIN_DYNAMICLAYERS");
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_terrain_is_shown_again_after_every_change()
    {
        var terrain = Terrains.Create(20, 17);
        terrain.BakedLayers = new HTerrainBakedLayers { TerrainLayers = [new(), new(), new(), new(), new(), new() { Fringe = 0.4f }] };
        var visuals = Show(terrain);
        Assert.Equal((0f, 1f), (visuals.HeightMin, visuals.HeightRange));
        Assert.Equal(18, visuals.GetChunkData().Length);
        Assert.Single(visuals.Layers);

        terrain.NotifyTerrainChanging();
        Terrains.Shape(terrain, cell => cell.PackedX == 10 ? 320 : 0);
        terrain.TypeData.TerrainTypes[5] = new TerrainType(5, TerrainType.Flags.Ground, "Road");
        terrain.HeightMap.TypeCells[3].SetType(5, 255);
        terrain.NotifyTerrainChanged();
        _world.Step();

        Assert.Equal((0f, 10f), (visuals.HeightMin, visuals.HeightRange));
        Assert.Equal(255, visuals.HeightMap!.Pixels<Color32>()[10].B);
        Assert.Equal(5, visuals.ControlMap!.Pixels<ushort>()[3] >> 11);
        Assert.Equal(6, visuals.Layers.Count);
        Assert.Equal(0.4f, ShaderGlobals.Values.GetFloats("_LayerData")[5 * 4 + 1]);
        Assert.Equal(new Vector4(20, 17, 10, 0), ShaderGlobals.Values.GetVector("_TerrainSize"));
        Assert.Empty(_world.Log.Errors);
    }

    [Fact]
    public void Ground_beyond_the_last_layer_does_not_look_like_another_layer()
    {
        var terrain = Terrains.Create(16, 16);
        terrain.BakedLayers = new HTerrainBakedLayers { TerrainLayers = [.. Enumerable.Range(0, 41).Select(_ => new HTerrainLayer())] };
        terrain.TypeData.TerrainTypes[40] = new TerrainType(40, TerrainType.Flags.Ground, "Moss");
        terrain.HeightMap.TypeCells[3].SetType(40, 255);
        Assert.Equal(0, Show(terrain).ControlMap!.Pixels<ushort>()[3] >> 11);
        Assert.Contains("supported maximum count is 32", Assert.Single(_world.Log.Errors));
    }

    [Fact]
    public void A_terrain_that_is_not_loaded_appears_once_it_is()
    {
        var stored = Terrains.Create(24, 24);
        Terrains.Shape(stored, cell => cell.PackedY * 10);
        stored.Save();
        var terrain = new HTerrainData { Data = stored.Data, Size = stored.Size, BakedLayers = new HTerrainBakedLayers { TerrainLayers = [new()] } };
        Assert.Equal(new Int2(24, 24), Show(terrain).Size);
        Assert.NotEmpty(ShaderGlobals.Values.GetTexture("_HeightTex")!.Pixels<Color32>().ToArray());
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(2)]
    [InlineData(3.5)]
    public void Tiles_lie_over_their_cells_at_any_scale(double scale)
    {
        var terrain = Terrains.Create(48, 48, scale);
        var peak = new PointH(37, 20);
        Terrains.Shape(terrain, cell => cell == peak ? 320 : 0);
        var place = terrain.CellToWorld(peak).ToFloatVector3();
        var visuals = Show(terrain);

        var found = 0;
        foreach (var chunk in visuals.GetChunkData())
        {
            if (chunk.H1.Y == 0)
                continue;

            found++;
            Assert.InRange(Vector3.Distance(chunk.Centre with { Y = 0 }, place), 0, HTerrainVisuals.TriSize * (float)scale);
        }

        Assert.InRange(found, 1, 6);
    }

    [Fact]
    public void Switching_the_component_off_leaves_nothing_behind()
    {
        var visuals = Show(Terrains.Create(16, 16));
        Assert.Single(InstanceBatches.Live);
        visuals.Enabled = false;
        Assert.Empty(InstanceBatches.Live);
        Assert.Null(visuals.HeightMap);

        // A component that was initialised while it was off draws as soon as it is on.
        visuals.Initialise(visuals.Terrain!);
        Assert.Empty(InstanceBatches.Live);
        visuals.Enabled = true;
        Assert.Equal(1, InstanceBatches.Live[0].Count);
    }

    [Fact]
    public void Every_tile_in_view_is_drawn_and_few_others()
    {
        var terrain = Terrains.Create(96, 96);
        Terrains.Scramble(terrain, 3);
        var visuals = Show(terrain);
        var batches = InstanceBatches.Live[0];
        var visible = new VisibleInstances();
        var camera = _world.Add<Camera>("camera");
        camera.FieldOfView = 32;
        var planes = new Plane[6];
        var random = new Random(5);
        int shown = 0, needed = 0;
        for (var view = 0; view < 60; view++)
        {
            camera.Transform.Position = new Vector3(random.NextSingle() * 190, 8 + random.NextSingle() * 60, random.NextSingle() * 160);
            camera.Transform.Rotation = Turn.Euler(15 + random.NextSingle() * 70, random.NextSingle() * 360, 0);
            camera.GetPlanes(planes);
            visible.Prepare(batches.Batches);
            batches.Culling.Cull(planes, visible);
            for (var batch = 0; batch < batches.Count; batch++)
            {
                var drawn = new HashSet<int>(visible.Shown(batch).ToArray());
                shown += drawn.Count;
                for (var i = 0; i < batches.Batches[batch].Count; i++)
                {
                    if (!IsInView(terrain, visuals.TerrainTileMesh!, batches.Batches[batch].Matrices[i], new Frustum4(planes)))
                        continue;

                    needed++;
                    Assert.Contains(i, drawn);
                }
            }
        }

        Assert.InRange(shown, needed, needed * 2.5);
    }

    private static bool IsInView(HTerrainSystem terrain, Mesh tile, in Matrix matrix, in Frustum4 frustum)
    {
        foreach (var position in tile.Positions)
        {
            var world = matrix.Point(position);
            var cell = terrain.HeightMap.ClampPoint(terrain.WorldToCell(world));
            var aside = terrain.HeightMap.GetLateralOffsetF(cell) * terrain.Scale.ToFloat();
            if (frustum.GetIsVisible(world + new Vector3(aside.X, terrain.HeightMap.GetHeightAt(cell).ToFloat(), aside.Y)))
                return true;
        }

        return false;
    }

    private HTerrainVisuals Show(HTerrainData terrain)
    {
        var visuals = new HTerrainVisuals { terrainData = terrain, terrainMaterial = new Material("Land") };
        _world.Scene.Add("land").Add(visuals);
        visuals.Initialise(terrain);
        _world.Step();
        return visuals;
    }
}
