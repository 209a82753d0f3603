using System;
using System.Collections.Generic;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Tests.Zombies;

namespace Kelmora.Benchmarks;

/// <summary>
/// A step of the horde beside a plain loop that moves the same crowd over the ground and keeps its grid. Of 2,000 zombies some 600 are
/// seen: they take at most 12 times as long as the loop, 20,000 at most 12 times as long as 2,000, and nothing allocates.
/// </summary>
[MemoryDiagnoser]
public class HordeBenchmarks
{
    private const int Seen = 600;
    private const int CellSize = 8;

    private HordeField _field = null!;
    private Body[] _crowd = null!;
    private Dictionary<int, List<int>> _grid = null!;

    [Params(2_000, 20_000)]
    public int Alive;

    private record struct Body(Vector2 Position, Vector2 Way, int Cell, float Height = 0);

    [GlobalSetup]
    public void Build()
    {
        Clock.Use(new ManualClock());
        // The crowd is as dense as in the land itself: one sleeper for each fifty square units.
        var side = (int)MathF.Sqrt(Alive * 50);
        _field = new HordeField(Scenes.Create("Benchmark"), side * 6 / 10);
        var random = new Random(1);
        for (var i = 0; i < Alive; i++)
            _field.Add(random.Next(side), random.Next(side));
        _field.Run(10);
        while (_field.Visuals.VisibleZombies.Length > Seen)
        {
            _field.Eye.Position -= Vector3.UnitY;
            _field.Step();
        }

        _crowd = new Body[Alive];
        _grid = [];
        for (var i = 0; i < Alive; i++)
        {
            var (sin, cos) = MathF.SinCos(i);
            _crowd[i] = new Body(new Vector2(random.Next(side), random.Next(side)), new Vector2(sin, cos) * 0.005f, -1);
        }
        PlainLoop();
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark(Baseline = true)]
    public void PlainLoop()
    {
        for (var i = 0; i < _crowd.Length; i++)
        {
            ref var body = ref _crowd[i];
            body.Position += body.Way;
            body.Height = _field.World.TerrainSystem!.GetHeightAt(new Vector3(body.Position.X, 0, body.Position.Y));
            var cell = (int)(body.Position.X / CellSize) + ((int)(body.Position.Y / CellSize) << 8);
            if (cell == body.Cell)
                continue;
            if (_grid.TryGetValue(body.Cell, out var old))
                old.Remove(i);
            if (!_grid.TryGetValue(cell, out var next))
                _grid[cell] = next = [];
            next.Add(i);
            body.Cell = cell;
        }
    }

    [Benchmark]
    public void Step() => _field.Step();
}
