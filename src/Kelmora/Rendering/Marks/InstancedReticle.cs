using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>
/// Draws the marks on the ground, such as the place where the squad is sent. Each mark is shown while its reference is kept, and
/// then shrinks away.
/// </summary>
[FrameOrder(FrameOrders.Marks)]
public sealed class InstancedReticle : InstancedBatch<InstancedReticle.Instance>
{
    public const float FadeOutDur = 0.3f;
    private const float NodDuration = 0.4f;

    /// <summary>The size of the ring. It fits around a turret, and is visible on a floor full of marks.</summary>
    private const float NodSize = 2;

    private static readonly PropertyId InstanceDataId = "_InstanceData";

    /// <summary>The mark that is used when no template is given.</summary>
    public SceneObject? DefaultReticleMesh;

    /// <summary>The mark where the squad is sent.</summary>
    public SceneObject? MoveMarkerTemplate;

    /// <summary>The mark on an object that the squad is sent to use.</summary>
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

    /// <summary>Shows a ring for a moment, to confirm a click or to point out something new.</summary>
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

    /// <summary>
    /// The size of a mark. The default mark grows at first, and then pulses. All marks shrink at their end, and are removed at 0.
    /// </summary>
    public static float GetSize(in Instance mark, bool isDefault, float now)
    {
        var age = now - mark.StartTime;
        // A new mark must not have the size 0, or it would be removed at once.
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
