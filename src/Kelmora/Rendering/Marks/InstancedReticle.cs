using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>
/// Draws the marks on the ground: where the squad is sent, what it is to use, where an ability will strike. Each stays as
/// long as its handle is kept, and then shrinks away.
/// </summary>
[FrameOrder(FrameOrders.Marks)]
public sealed class InstancedReticle : InstancedBatch<InstancedReticle.Instance>
{
    public const float FadeOutDur = 0.3f;
    private const float NodDuration = 0.4f;

    /// <summary>The size of the ring: it goes around a turret, and is seen on a floor full of marks.</summary>
    private const float NodSize = 2;

    private static readonly PropertyId InstanceDataId = "_InstanceData";

    /// <summary>For those who bring no template.</summary>
    public SceneObject? DefaultReticleMesh;

    /// <summary>Where the squad is sent.</summary>
    public SceneObject? MoveMarkerTemplate;

    /// <summary>What the squad is to use.</summary>
    public SceneObject? InteractMarkerTemplate;

    public SceneObject? AttackMarkerTemplate;
    public SceneObject? ActivateMarkerTemplate;
    public SceneObject? ArrowMarkerTemplate;

    private readonly Vector4[] _instanceData = new Vector4[InstanceMaxCount];
    private PropertySet? _properties;

    public record struct Instance : IBatchInstance
    {
        private const float Free = -128;

        public static readonly Instance Invalid = new() { StartTime = Free };

        public float StartTime { get; set; }
        public float EndTime { get; set; }
        public Vector3 Position { get; set; }
        public Quaternion Rotation { get; set; }
        public Vector3 Scale { get; set; }

        public readonly bool IsValid => StartTime != Free;
    }

    /// <summary>A ring that comes and goes: a press was heard, or something has just come there.</summary>
    public void Nod(Vector3 place)
    {
        var mark = CreateInstance(DefaultReticleMesh);
        if (mark.IsValid)
            mark.Instance = mark.Instance with { Position = place, Scale = new(NodSize), EndTime = Clock.Time + NodDuration };
    }

    protected override Instance CreateDefaultInstance(Batch batch) =>
        base.CreateDefaultInstance(batch) with { Rotation = Quaternion.Identity, Scale = Vector3.One };

    protected override SceneObject? GetDefaultMesh() => DefaultReticleMesh;

    protected override void OnAfterFrame()
    {
        UpdateSystemBindings();
        foreach (var batch in Batches)
        {
            matrices.Clear();
            var isDefault = ReferenceEquals(batch.Prefab, DefaultReticleMesh);
            for (var i = 0; i < batch.Instances.Count; i++)
            {
                var mark = batch.Instances[i];
                if (!mark.IsValid)
                    continue;
                var size = GetSize(mark, isDefault, Clock.Time);
                if (size <= 0)
                {
                    batch.Instances[i] = Instance.Invalid;
                    continue;
                }
                _instanceData[matrices.Count] = new(Clock.Time - mark.StartTime, 0, 0, 0);
                matrices.Add(Matrix.Placed(mark.Position, mark.Rotation, mark.Scale * size));
                if (matrices.Count == InstanceMaxCount)
                    DrawRun(batch);
            }
            if (matrices.Count > 0)
                DrawRun(batch);
        }
    }

    /// <summary>The default mark grows in and pulses; each shrinks in the end, and is gone at 0.</summary>
    public static float GetSize(in Instance mark, bool isDefault, float now)
    {
        var age = now - mark.StartTime;
        // Whatever is just born still counts.
        var size = isDefault ? MathF.Max(Scalar.Clamp01(2 * age), 1e-3f) * (1 + 0.1f * MathF.Sin(3.14f * age)) : 1;
        return mark.EndTime < now ? size * Easing.PowerIn(1, 0, 2, Scalar.Clamp01((now - mark.EndTime) / FadeOutDur)) : size;
    }

    private void DrawRun(Batch batch)
    {
        _properties ??= new();
        _properties.SetVectorArray(InstanceDataId, _instanceData);
        DrawInstances(batch.MeshData, matrices, _properties);
        matrices.Clear();
    }
}
