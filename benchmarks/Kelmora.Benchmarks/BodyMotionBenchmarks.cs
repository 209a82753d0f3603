/*
 * Measures whole frames, from the clock through FrameLoop to the renderer, for animated people and
 * for particles. Each pair of benchmarks has its own setup, so a frame of particles contains no
 * people and the reverse. Both setups call Begin for an empty scene with a camera and a light,
 * fill it, and run one frame before the measurement. TurnJoints and MovePoints work on plain
 * arrays and leave the scene alone.
 */
using System;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Content.Models;
using Kelmora.Engine;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;

namespace Kelmora.Benchmarks;

/// <summary>
/// A frame of 200 people who walk and shoot, and one of 20,000 particles, with all of the drawing except the work of the graphics card; each
/// beside the plainest loop that turns as many joints, or moves as many points. None allocates.
/// </summary>
[MemoryDiagnoser]
public class BodyMotionBenchmarks
{
    private const int People = 200;
    private const int Joints = Skeleton.BoneCount;
    private const int Particles = 20_000;

    private readonly ManualClock _time = new();
    private readonly SceneRenderer _renderer = new();
    private readonly Quaternion[] _turns = new Quaternion[People * Joints];
    private readonly Matrix[] _matrices = new Matrix[People * Joints];
    private readonly Vector3[] _points = new Vector3[Particles];
    private readonly Vector3[] _speeds = new Vector3[Particles];
    private Animator[] _animators = [];

    [GlobalSetup(Targets = [nameof(TurnJoints), nameof(FrameOfPeople)])]
    public void BuildPeople()
    {
        Begin();
        Array.Fill(_turns, Quaternion.CreateFromYawPitchRoll(0.1f, 0.2f, 0.3f));
        Array.Fill(_matrices, Matrix.Identity);
        // The longer name is needed because the constant People hides the class of the same name
        // here.
        var soldier = Content.Models.People.Soldier();
        _animators = new Animator[People];
        for (var i = 0; i < People; i++)
        {
            var copy = Template.Instantiate(soldier);
            // Rows of 20 across, ten deep: person 45 stands at x = -5, z = 22.
            copy.Transform.Position = new(i % 20 - 10, 0, i / 20 + 20);
            _animators[i] = copy.Get<Animator>()!;
            // The speeds 0.5, 1.5 and 2.5 alternate, and every second person has layer 1 at full
            // weight, so the animators do not all mix the same poses.
            _animators[i].SetFloat("MoveY", 0.5f + i % 3);
            _animators[i].SetLayerWeight(1, i % 2);
        }
        FrameOfPeople();
    }

    [GlobalSetup(Targets = [nameof(MovePoints), nameof(FrameOfParticles)])]
    public void BuildParticles()
    {
        Begin();
        var smoke = Scenes.Active.Add("smoke").Add<ParticleSystem>();
        (smoke.MostParticles, smoke.LifeTime, smoke.StartSpeed, smoke.Cone) = (Particles, 1e9f, (1, 3), 90);
        smoke.Transform.Position = new(0, 0, 40);
        smoke.Emit(Particles);
        FrameOfParticles();
    }

    [Benchmark(Baseline = true)]
    public void TurnJoints()
    {
        for (var i = 0; i < _turns.Length; i++)
        {
            _turns[i] = Quaternion.Slerp(_turns[i], _turns[(i + 1) % _turns.Length], 0.1f);
            // i / Joints * Joints rounds down to the first joint of the same person, whose matrix
            // serves as the parent of all that person's joints.
            _matrices[i] = _matrices[i / Joints * Joints] * Matrix.Placed(Vector3.UnitY, _turns[i], Vector3.One);
        }
    }

    [Benchmark]
    public void FrameOfPeople()
    {
        foreach (var animator in _animators)
            animator.SetTrigger("Shoot");
        Step();
    }

    [Benchmark]
    public void MovePoints()
    {
        for (var i = 0; i < _points.Length; i++)
            _points[i] += _speeds[i] * 0.016f;
    }

    [Benchmark]
    public void FrameOfParticles() => Step();

    private void Begin()
    {
        Scenes.Clear();
        Clock.Use(_time);
        var scene = Scenes.Create("motion");
        scene.Add("camera").Add<Camera>();
        scene.Add("sun").Add<Light>();
    }

    private void Step()
    {
        // The clock goes first so that the frame sees time pass; rendering comes last, to draw
        // what the frame has moved.
        _time.Advance(1 / 60d);
        FrameLoop.Step();
        _renderer.Render();
    }
}
