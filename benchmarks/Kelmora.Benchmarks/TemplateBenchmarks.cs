using System.Collections.Generic;
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;

namespace Kelmora.Benchmarks;

/// <summary>
/// A copy of a template of ten objects with twenty components, beside building the same tree by hand. The copy may take
/// three times as long.
/// </summary>
[MemoryDiagnoser]
public class TemplateBenchmarks
{
    private const int Children = 9;

    private SceneObject _template = null!;

    private sealed class Shape : Component
    {
        public Vector3 Size;
        public string Kind = "";
        public Joint? Joint;
    }

    private sealed class Joint : Component
    {
        public Shape? Shape;
        public Joint? Root;
        public float[] Angles = [];
        public List<Shape> Attached = [];
        [Authored] private float _strength;

        public float Strength { get => _strength; set => _strength = value; }
    }

    [GlobalSetup]
    public void Build() => _template = BuildByHand();

    [Benchmark(Baseline = true)]
    public SceneObject ByHand() => BuildByHand();

    [Benchmark]
    public SceneObject Copy() => Template.Copy(_template);

    private static SceneObject BuildByHand()
    {
        var root = Build("Root", null, null);
        for (var i = 0; i < Children; i++)
            Build("Child", root.SceneObject, root);
        return root.SceneObject;
    }

    private static Joint Build(string name, SceneObject? parent, Joint? root)
    {
        var thing = new SceneObject(name, parent) { Layer = 3 };
        thing.Transform.LocalPosition = Vector3.UnitY;
        var shape = thing.Add<Shape>();
        var joint = thing.Add<Joint>();
        shape.Size = Vector3.One;
        shape.Kind = "box";
        shape.Joint = joint;
        joint.Shape = shape;
        joint.Root = root;
        joint.Angles = [1, 2, 3];
        joint.Attached = [shape];
        joint.Strength = 5;
        return joint;
    }
}
