/*
 * Compares the engine's ray casts, path search and walking with simple loops over the same data.
 * Build fills the scene with balls for the rays, and loads the land on which the walkers are
 * placed. The ray methods share _places and _rays, while the path methods take both starts and
 * goals from _walkers. Walk and WalkBlindly write their results back to _walkers, so each call
 * goes on from where the last one ended.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Content.Lands;
using Kelmora.Engine;
using Kelmora.Engine.Collision;
using Kelmora.Terrain;

namespace Kelmora.Benchmarks;

/// <summary>
/// Obstacles and walkers on the land: 10,000 rays against 5,000 colliders, 1,000 ways over the starter land, a frame of 2,000
/// walkers that chase one another; each beside the plainest loop that could do it. None allocates.
/// </summary>
[MemoryDiagnoser]
public class BodyBenchmarks
{
    private const int Things = 5_000;
    private const int Rays = 10_000;
    private const int Ways = 1_000;
    private const int Walkers = 2_000;
    private const int Goals = 16;
    private const float Radius = 1;

    private readonly Vector3[] _places = new Vector3[Things];
    private readonly Ray[] _rays = new Ray[Rays];
    private readonly Vector3[] _walkers = new Vector3[Walkers];
    private readonly List<Vector3> _corners = [];
    private readonly Queue<int> _front = [];
    private HTerrainData _land = null!;
    private NavSurface _surface = null!;
    private int[] _cells = [];

    [GlobalSetup]
    public void Build()
    {
        Clock.Use(new ManualClock());
        // The fixed seed gives the same balls, rays and walkers in each run.
        var random = new Random(1);
        var scene = Scenes.Create("Benchmark");
        for (var i = 0; i < Things; i++)
        {
            _places[i] = new(random.NextSingle() * 384, random.NextSingle() * 4, random.NextSingle() * 332);
            var ball = scene.Add("Ball").Add<SphereCollider>();
            ball.Radius = Radius;
            ball.Transform.Position = _places[i];
        }
        for (var i = 0; i < Rays; i++)
            _rays[i] = new(new(random.NextSingle() * 384, 45, random.NextSingle() * 300), new(random.NextSingle() - 0.5f, -1, 0.7f));

        _land = StarterLand.Load();
        // The surface, the size of _cells and the walkers all come from the land, so it has to be
        // loaded first.
        _land.RequireLoaded();
        _surface = new NavSurface(_land);
        _cells = new int[_land.Width * _land.Height];
        // The index moves on only when Sample finds a place; a failed try is repeated with new
        // random numbers. On land without any place for a human this would not end.
        for (var i = 0; i < Walkers;)
            if (_surface.Sample(new(random.NextSingle() * 384, 0, random.NextSingle() * 240), 1, NavAgent.Human, out _walkers[i]))
                i++;
    }

    [GlobalCleanup]
    public void Clear() => Scenes.Clear();

    [Benchmark]
    public int RaysThroughTheTree()
    {
        var hits = 0;
        foreach (var ray in _rays)
            hits += Colliders.Raycast(ray, -1, out _) ? 1 : 0;
        return hits;
    }

    [Benchmark]
    public int RaysByTestingEach()
    {
        var hits = 0;
        foreach (var ray in _rays)
        {
            var nearest = float.MaxValue;
            foreach (var place in _places)
            {
                var along = Vector3.Dot(place - ray.Origin, ray.Direction);
                // With a direction of unit length, At(along) is the point of the ray nearest to
                // the centre. If it lies 0.6 from the centre, inside is 1 - 0.36 = 0.64, and the
                // ray enters the ball 0.8 before that point.
                var inside = Radius * Radius - Vector3.DistanceSquared(ray.At(along), place);
                if (inside > 0)
                    nearest = MathF.Min(nearest, along - MathF.Sqrt(inside));
            }
            hits += nearest < float.MaxValue ? 1 : 0;
        }
        return hits;
    }

    [Benchmark]
    public int WaysOverTheLand()
    {
        var found = 0;
        for (var i = 0; i < Ways; i++)
            found += _surface.FindPath(_walkers[i], _walkers[Walkers - 1 - i % Goals], NavAgent.Human, _corners) ? 1 : 0;
        return found;
    }

    /// <summary>Floods the whole land for each way, and does not even look for its corners.</summary>
    [Benchmark]
    public int WaysByFloodingAll()
    {
        var found = 0;
        for (var i = 0; i < Ways; i++)
            found += Flood(_land.WorldToCell(_walkers[Walkers - 1 - i % Goals]), _land.WorldToCell(_walkers[i]));
        return found;
    }

    /// <summary>Each walker goes a step towards the next one.</summary>
    [Benchmark]
    public void Walk()
    {
        for (var i = 0; i < Walkers; i++)
        {
            var way = _walkers[(i + 1) % Walkers] - _walkers[i];
            // Places change during the loop: a walker heads for one that has not moved yet, except
            // the last, whose goal is walker 0 after its step. A gap of 300 gives a step of 0.3.
            _walkers[i] = _surface.Move(_walkers[i], _walkers[i] + way * 0.001f, NavAgent.Zombie);
        }
    }

    /// <summary>The same steps, but through every wall, at the height of the ground.</summary>
    [Benchmark]
    public void WalkBlindly()
    {
        for (var i = 0; i < Walkers; i++)
        {
            var place = Vector3.Lerp(_walkers[i], _walkers[(i + 1) % Walkers], 0.001f);
            _walkers[i] = place with { Y = _land.GetHeightAt(place) };
        }
    }

    /// <summary>
    /// Spreads breadth first from the goal and returns 1 if the walker's cell was reached. It goes
    /// on until the queue is empty, even once that cell is found, so its cost is that of all the
    /// land within reach.
    /// </summary>
    private int Flood(Mathematics.PointH from, Mathematics.PointH to)
    {
        Array.Clear(_cells);
        _front.Clear();
        _front.Enqueue(_land.NavMap.ToIndex(from));
        while (_front.TryDequeue(out var at))
        {
            var cell = _land.HeightMap.FromIndex(at);
            foreach (var way in Mathematics.PointH.Directions.Points)
            {
                var next = cell + way;
                if (!_land.NavMap.IsInBounds(next) || _land.NavMap[_land.NavMap.ToIndex(next)].IsObstacle || _cells[_land.NavMap.ToIndex(next)] != 0)
                    continue;
                // A cell holds its number of steps, and 0 means not yet reached. The first cell
                // also starts at 0, so its neighbours get 1 and, if it is no obstacle, it then
                // gets 2 from one of them. A walker who stands on the goal's cell is thus counted
                // as well.
                _cells[_land.NavMap.ToIndex(next)] = _cells[at] + 1;
                _front.Enqueue(_land.NavMap.ToIndex(next));
            }
        }
        return _cells[_land.NavMap.ToIndex(to)] > 0 ? 1 : 0;
    }
}
