using System.Numerics;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using Kelmora.Content.Lands;
using Kelmora.Engine;
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Benchmarks;

/// <summary>
/// A terrain on its way to the screen, on one core and on all, by its side in cells.
/// </summary>
[MemoryDiagnoser]
[Config(typeof(Cores))]
public class TerrainBenchmarks
{
    private HTerrainData _terrain = null!;
    private HTerrainVisuals _visuals = null!;
    private InstanceBatches _batches = null!;
    private readonly Plane[] _planes = new Plane[Frustum.PlaneCount];
    private Camera _camera = null!;

    [Params(128, 256, 512)]
    public int Side { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _terrain = new HTerrainData { Data = "", BakedLayers = GroundLayers.Make() };
        _terrain.Initialise(new Int2(Side, Side), 2);
        for (var i = 0; i < _terrain.HeightMap.HeightCells.Length; i++)
        {
            var place = _terrain.HeightMap.FromIndex(i).ToFloat2() * 0.05f;
            _terrain.HeightMap.HeightCells[i].Height = (short)(300 * CoherentNoise.Utils.GradientCoherentNoise2D(place.X, place.Y, 1));
        }

        _terrain.Save();

        var scene = Scenes.Create("terrain");
        _visuals = StarterLand.AddVisuals(scene.Add("land"), _terrain);
        _visuals.Initialise(_terrain);
        _visuals.CompleteProcessing();
        _batches = InstanceBatches.Live[^1];

        _camera = scene.Add("camera").Add<Camera>();
        _camera.Transform.Position = new Vector3(Side, 45, Side);
        _camera.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.9f);
    }

    /// <summary>Loads the stored text into a terrain that can be drawn.</summary>
    [Benchmark]
    public void Load()
    {
        _terrain.Load();
        _visuals.CompleteProcessing();
    }

    /// <summary>The part of loading after the cells are read.</summary>
    [Benchmark]
    public void Build()
    {
        _visuals.Initialise(_terrain);
        _visuals.CompleteProcessing();
    }

    [Benchmark]
    public void Cull()
    {
        _camera.GetPlanes(_planes);
        _batches.Visible.Prepare(_batches.Batches);
        _batches.Culling.Cull(_planes, _batches.Visible);
    }

    [Benchmark]
    public bool Hittest() => _terrain.Hittest(new Ray(_camera.Transform.Position, _camera.Transform.Forward), out _, 500);

    private sealed class Cores : ManualConfig
    {
        public Cores()
        {
            // On one core the optimised code comes too late, so all runs start with it. They have as many workers as
            // a machine with that many cores, because more would only disturb each other.
            var job = Job.ShortRun.WithEnvironmentVariable("DOTNET_TieredCompilation", "0");
            AddJob(job.WithEnvironmentVariable("DOTNET_PROCESSOR_COUNT", "1").WithAffinity(1).WithId("one core").AsBaseline());
            AddJob(job.WithId("all cores"));
        }
    }
}
