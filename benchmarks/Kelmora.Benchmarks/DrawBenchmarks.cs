/*
 * Measures two ways to draw: instances handed over directly, and objects that the renderer finds
 * in a scene. Setup prepares both, with ten one-triangle meshes and a single material shared
 * between them. SubmitInstances only fills Draw.Queue and empties it again, whereas StillFrame
 * renders the scene without running FrameLoop, so nothing in it moves between calls.
 */
using System;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Engine.Graphics;

namespace Kelmora.Benchmarks;

/// <summary>The processor's part of drawing: 20,000 instances of 10 kinds beside a plain copy of their matrices, and a whole still frame.</summary>
[MemoryDiagnoser]
public class DrawBenchmarks
{
    private const int Kinds = 10;
    private const int EachKind = 2000;

    private readonly Matrix[] _matrices = new Matrix[Kinds * EachKind];
    private readonly Matrix[] _copy = new Matrix[Kinds * EachKind];
    private readonly Mesh[] _meshes = new Mesh[Kinds];
    private readonly PropertySet _properties = new();
    private readonly SceneRenderer _renderer = new();
    private Material _material = null!;

    [GlobalSetup]
    public void Setup()
    {
        _material = new Material("Lit");
        for (var i = 0; i < Kinds; i++)
        {
            _meshes[i] = new Mesh();
            _meshes[i].SetPositions([default, Vector3.UnitY, Vector3.UnitX]);
            _meshes[i].SetIndices(0, [0, 1, 2]);
        }
        for (var i = 0; i < _matrices.Length; i++)
            _matrices[i] = Matrix.Moved(new(i % 200 - 100, 0, i / 200f));

        var scene = Scenes.Create("still");
        scene.Add("camera").Add<Camera>();
        scene.Add("sun").Add<Light>();
        for (var i = 0; i < 1000; i++)
        {
            var renderer = scene.Add("thing").Add<MeshRenderer>();
            // Neighbours get different meshes, so objects that could be drawn together are
            // scattered through the scene.
            renderer.Mesh = _meshes[i % Kinds];
            renderer.Material = _material;
            renderer.Transform.Position = new(i % 40 - 20, 0, i / 40 + 5);
        }
    }

    [Benchmark(Baseline = true)]
    public void CopyMatrices() => _matrices.AsSpan().CopyTo(_copy);

    [Benchmark]
    public void SubmitInstances()
    {
        for (var i = 0; i < Kinds; i++)
        {
            _properties.SetFloat("age", i);
            // Each kind owns one run of 2,000 matrices; kind 3 takes those from 6,000 to 7,999.
            Draw.Instanced(_meshes[i], 0, _material, _matrices.AsSpan(i * EachKind, EachKind), _properties);
        }
        // Without this the queue would grow with each call, and later calls would measure a longer
        // one.
        Draw.Queue.Clear();
    }

    /// <summary>1,000 objects with shadows, culled, sorted and joined, without a graphics card.</summary>
    [Benchmark]
    public void StillFrame() => _renderer.Render();
}
