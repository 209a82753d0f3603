using System.Threading;
using Kelmora.Engine.Graphics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

public sealed class TerrainLayerTests : IDisposable
{
    public void Dispose() => Assets.Clear();

    [Fact]
    public void Pictures_are_made_once_for_all_callers_that_do_not_wait()
    {
        var made = 0;
        using var gate = new ManualResetEventSlim();
        var layers = new HTerrainBakedLayers
        {
            AlbedoHeightArrayResource = () =>
            {
                gate.Wait();
                made++;
                return new TextureArray(4, 4, 2);
            },
        };

        Assert.Null(layers.RequireAlbedoHeightArray(true));
        gate.Set();
        Assert.True(SpinWait.SpinUntil(() => layers.RequireAlbedoHeightArray(true) is not null, 10_000));
        Assert.Same(layers.RequireAlbedoHeightArray(true), layers.RequireAlbedoHeightArray(true));
        Assert.Equal(1, made);
        Assert.Null(layers.RequireNormalsArray(false));

        layers.AlbedoHeightArray = new TextureArray(4, 4, 1);
        Assert.Same(layers.AlbedoHeightArray, layers.RequireAlbedoHeightArray(true));
    }

    [Fact]
    public void A_layer_is_found_by_name_and_told_apart_by_its_looks()
    {
        var grass = Assets.Add(new HTerrainLayer { Name = "Grass" });
        Assert.Same(grass, HTerrainLayer.RequireLayer("Grass"));
        Assert.Null(HTerrainLayer.RequireLayer("Moss"));

        var hash = grass.GetHashCode();
        grass.Decorations = [null, null];
        Assert.Equal(hash + 2, grass.GetHashCode());
        grass.Fringe = 0.3f;
        Assert.NotEqual(hash + 2, grass.GetHashCode());
    }

    [Fact]
    public void A_terrain_on_top_of_another_follows_it_and_can_be_undone()
    {
        var source = Terrains.Create(6, 6);
        Terrains.Shape(source, _ => 50);
        source.Save();
        var layer = new HTerrainDataLayer { SourceData = source };
        Assets.Add(layer);
        var changes = 0;
        layer.RegisterChangeListener(new Listener(() => changes++), true);

        layer.RequireLoaded();
        Terrains.Shape(layer, _ => 99);
        layer.ResetHeightmap(new RectInt(0, 0, 3, 6));
        Assert.Equal(50, layer.HeightMap.HeightCells[2].Height);
        Assert.Equal(99, layer.HeightMap.HeightCells[3].Height);

        Terrains.Shape(source, _ => 70);
        source.NotifyTerrainChanged();
        Assert.Equal(70, layer.HeightMap.HeightCells[3].Height);
        Assert.Equal(2, changes);

        source.Dispose();
        source.RequireLoaded();
        Assert.Equal(50, layer.HeightMap.HeightCells[3].Height);
    }

    private sealed class Listener(Action changed) : ITerrainChangedListener
    {
        public void NotifyChange() => changed();
    }
}
