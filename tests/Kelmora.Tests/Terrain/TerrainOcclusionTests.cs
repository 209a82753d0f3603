using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

public class TerrainOcclusionTests
{
    public static TheoryData<int> Sweeps => [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];

    [Theory]
    [MemberData(nameof(Sweeps))]
    public void A_pillar_darkens_the_cells_behind_it_less_and_less(int sweep)
    {
        var terrain = Terrains.Create(25, 24);
        var pillar = new PointH(12, 12);
        terrain.HeightMap.HeightCells[terrain.HeightMap.ToIndex(pillar)].Height = 1000;
        var job = new HTerrainMaps.UpdateAOJob
        {
            HeightMap = terrain.HeightMap,
            AOValue = new NativeArray<byte>(terrain.HeightMap.HeightCells.Length),
            Intensity = 1,
            Quality = 6,
        };
        job.ScheduleIteration(sweep, job.ScheduleClear(default)).Complete();

        var step = HTerrainMaps.UpdateAOJob.GetStep(sweep + 1);
        var way = Vector2.Normalize(new Vector2(step.X * 0.5f, step.Y * 0.8660254f));
        var darkened = 0;
        float nearest = 255;
        for (var i = 0; i < job.AOValue.Length; i++)
        {
            if (job.AOValue[i] == 255)
                continue;

            darkened++;
            var place = terrain.HeightMap.FromIndex(i).ToFloat2() - pillar.ToFloat2();
            Assert.InRange(Vector2.Dot(place, way), 0.1f, 30);
            Assert.InRange(MathF.Abs(place.X * way.Y - place.Y * way.X), 0, 1.01f);
            nearest = MathF.Min(nearest, job.AOValue[i]);
        }

        Assert.InRange(darkened, 4, 30);
        Assert.InRange(nearest, 255 - 43, 240);
    }

    [Theory]
    [InlineData(20, 17)]
    [InlineData(17, 20)]
    [InlineData(8, 8)]
    [InlineData(3, 40)]
    [InlineData(40, 2)]
    public void No_sweep_takes_light_from_a_cell_twice(int width, int height)
    {
        // The ground falls along the sweep, so each visit of a cell takes a good part of its light.
        var terrain = Terrains.Create(width, height);
        for (var sweep = 1; sweep <= 6; sweep++)
        {
            var step = HTerrainMaps.UpdateAOJob.GetStep(sweep);
            Terrains.Shape(terrain, cell => (int)(-200 * Vector2.Dot(cell.ToFloat2(), new Vector2(step.X, step.Y * 1.732f))));
            var job = new HTerrainMaps.UpdateAOJob { HeightMap = terrain.HeightMap, AOValue = new(width * height), Intensity = 1, Quality = 4 };
            job.ScheduleIteration(sweep - 1, job.ScheduleClear(default)).Complete();
            foreach (var light in job.AOValue)
                Assert.InRange(light, 255 - 64, 255);
        }
    }

    [Fact]
    public void Open_ground_stays_light_and_the_picture_takes_the_rest()
    {
        var terrain = Terrains.Create(9, 9);
        var job = new HTerrainMaps.UpdateAOJob { HeightMap = terrain.HeightMap, AOValue = new(81), Intensity = 1, Quality = 12 };
        job.Execute();
        Assert.All(job.AOValue.AsSpan().ToArray(), light => Assert.Equal(255, light));

        var pixels = new NativeArray<Color32>(81);
        new HTerrainMaps.FillAOJob { AOValues = job.AOValue, Hpixels = pixels }.Execute();
        Assert.Equal(new Color32(0, 0, 0, 252), pixels[80]);
    }
}
