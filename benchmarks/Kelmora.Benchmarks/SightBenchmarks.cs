using System;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Content.Lands;
using Kelmora.Terrain;

namespace Kelmora.Benchmarks;

/// <summary>
/// The fog of war on the starter land: a hero who walks among other viewers, against the whole map made anew, and against
/// the plainest loop, which looks along a line from every viewer to every cell around him.
/// </summary>
[MemoryDiagnoser]
public class SightBenchmarks
{
    private const float Range = 18;
    private const float Eyes = 2;

    private readonly LOSSystem _sight = new();
    private HTerrainData _land = null!;
    private Vector2[] _places = [];
    private float _way;

    [Params(1, 60)]
    public int Viewers { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _land = StarterLand.Load();
        _land.RequireLoaded();
        _sight.BeginUpdateTerrain = after =>
        {
            after.Complete();
            for (var i = 0; i < _sight.TerrainCells.Length; i++)
                _sight.TerrainCells[i] = new((short)(_land.HeightMap.HeightCells[i].Height / 4));
            return default;
        };
        _sight.Initialise(1, _land.Size, 40);
        _sight.Contexts[0].ReferenceCount = 1;
        var chance = new Random(1);
        _places = new Vector2[Viewers];
        for (var i = 0; i < Viewers; i++)
        {
            _places[i] = new(40 + 300 * chance.NextSingle(), 40 + 190 * chance.NextSingle());
            _sight.RegisterAgent(i,
                new(new(LOSSystem.WorldToLos(_places[i]), LOSSystem.WorldToLosRange(Range), Altitude(_places[i]), (byte)(Eyes * 8)), 0), true);
        }
        Update();
    }

    [Benchmark]
    public void No_viewer_walks() => Update();

    [Benchmark]
    public void One_viewer_walks()
    {
        _way += 0.1f;
        Move(0);
        Update();
    }

    [Benchmark]
    public void All_viewers_walk()
    {
        _way += 0.1f;
        for (var i = 0; i < Viewers; i++)
            Move(i);
        Update();
    }

    [Benchmark(Baseline = true)]
    public void Whole_map_from_scratch()
    {
        _sight.Contexts[0].GridState.AsSpan().Fill(uint.MaxValue);
        _sight.Refresh();
        Update();
    }

    [Benchmark]
    public int Every_cell_line_by_line()
    {
        var seen = 0;
        foreach (var place in _places)
        {
            var cell = _sight.WorldGToCell(LOSSystem.WorldToLos(place));
            for (var y = Math.Max(cell.Y - 10, 0); y <= Math.Min(cell.Y + 10, _land.Size.Y - 1); y++)
                for (var x = Math.Max(cell.X - 9, 0); x <= Math.Min(cell.X + 9, _land.Size.X - 1); x++)
                    seen += IsOpen(place, (Vector2)_sight.CellToWorldG(new(x, y)) / 20, Altitude(place) + Eyes * 8) ? 1 : 0;
        }
        return seen;
    }

    private bool IsOpen(Vector2 from, Vector2 to, float top)
    {
        var steps = (int)Vector2.Distance(from, to) + 1;
        for (var i = 1; i < steps; i++)
            if (Altitude(Vector2.Lerp(from, to, i / (float)steps)) > top)
                return false;
        return true;
    }

    private void Move(int i)
    {
        var place = _places[i] + 6 * new Vector2(MathF.Sin(_way + i), MathF.Cos(_way + i));
        _sight.UpdateAgentPosition(i, 0, LOSSystem.WorldToLos(place), Altitude(place));
    }

    private short Altitude(Vector2 place)
    {
        var cell = _sight.WorldGToCell(LOSSystem.WorldToLos(place));
        return _sight.Size.Contains(cell) ? _sight.TerrainCells[cell.X + cell.Y * _land.Size.X].HeightG : (short)0;
    }

    private void Update()
    {
        _sight.UpdateContexts();
        _sight.CompleteUpdate();
    }
}
