/*
 * Compares the conversion between positions and hex cells in floating point with the one on exact
 * vectors. Setup draws 1,000 positions from a fixed seed and stores each in both forms, so all
 * methods work on the same places. Each method adds up its results and returns the sum, since work
 * whose result is unused could be optimised away.
 */
using System;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Mathematics;

namespace Kelmora.Benchmarks;

/// <summary>From a position to its cell and back, beside a few multiplications on the same positions.</summary>
[MemoryDiagnoser]
public class HexBenchmarks
{
    private const int Count = 1000;
    private readonly Vector2[] _positions = new Vector2[Count];
    private readonly XVector2[] _exact = new XVector2[Count];

    [GlobalSetup]
    public void Setup()
    {
        var random = new Random(1);
        for (var i = 0; i < Count; i++)
        {
            // Both coordinates lie from 0 up to, but not including, 200.
            _positions[i] = new Vector2(random.NextSingle(), random.NextSingle()) * 200;
            _exact[i] = _positions[i].ToXVector2();
        }
    }

    /// <summary>
    /// One call handles the whole array; OperationsPerInvoke divides the time, so the report shows
    /// the cost of one position.
    /// </summary>
    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public Vector2 Multiplications()
    {
        var sum = Vector2.Zero;
        foreach (var position in _positions)
            sum += position * position * new Vector2(position.Y, position.X) * 0.5f;

        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public Vector2 CellAndBack()
    {
        var sum = Vector2.Zero;
        foreach (var position in _positions)
            sum += PointH.FromFloat(position).ToFloat2();

        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public long ExactCellAndBack()
    {
        long sum = 0;
        // Adding RawValue as a long keeps the summing itself cheap beside the conversion.
        foreach (var position in _exact)
            sum += new PointH(position).ToVector2().X.RawValue;

        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public long Weights()
    {
        long sum = 0;
        foreach (var position in _exact)
        {
            HexHelper.GetBarycentricCoordsClamped(position, new Int2(256, 256), out _, out _, out _, out var weights);
            sum += weights.X.RawValue;
        }

        return sum;
    }
}
