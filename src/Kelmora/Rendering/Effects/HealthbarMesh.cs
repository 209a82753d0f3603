/*
 * Keeps one batch of bars and draws them with instancing after each frame. CreateInstance reserves
 * a slot in the batch, which RequireBatch builds on first use, and stores whose points the bar
 * shows. OnAfterFrame then reads those points anew, frees slots whose time is over, and fills two
 * parallel lists, matrices and vectors, that DrawRun sends off in runs of at most
 * InstanceMaxCount.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Draws the health bars of the world. Each is shown while its reference is kept.</summary>
[FrameOrder(FrameOrders.Marks)]
public sealed class HealthbarMesh : InstancedBatch<HealthbarMesh.Instance>
{
    private const int Columns = 8;
    private const int Rows = 2;

    /// <summary>Entities with at most this many points have a small bar.</summary>
    private const int SmallBarPoints = 100;
    private const float SmallBar = 0.7f;

    private static readonly PropertyId Sizes = "_Sizes";

    public Material? Material;

    private readonly Vector4[] _instanceVectors = new Vector4[InstanceMaxCount];
    private Mesh? _mesh;
    private PropertySet? _properties;

    public struct Instance : IBatchInstance
    {
        private const float Free = -128;

        /// <summary>
        /// Marks a free slot. A default Instance won't do, because its StartTime of 0 counts as
        /// valid.
        /// </summary>
        public static readonly Instance Invalid = new() { StartTime = Free };

        public IEntityHitPoints? HitPoints;

        public float StartTime { readonly get; set; }
        public float EndTime { readonly get; set; }
        public Vector3 Position { readonly get; set; }

        public readonly bool IsValid => StartTime != Free;
    }

    public Reference CreateInstance(IEntityHitPoints hitPoints)
    {
        var reference = CreateInstance(RequireBatch());
        // Instance is a struct, so the changed copy must be written back through the reference.
        reference.Instance = reference.Instance with { HitPoints = hitPoints };
        return reference;
    }

    public Batch RequireBatch()
    {
        // Material must be set before the first call, because the batch is built with it only
        // once.
        if (Batches.Count == 0)
            Batches.Add(new Batch(null, [CreateBasicMeshData(_mesh = GenerateMesh(), Material!)]));
        return Batches[0];
    }

    public static Mesh GenerateMesh()
    {
        using var geometry = new GeoGenerator(Geometry.Instance, normals: true, colors: false, uvs: true);
        using (var grid = new SubdivQuadGenerator(geometry, new Int2(Columns, Rows)))
            for (var row = 0; row < Rows; row++)
                for (var column = 0; column < Columns; column++)
                {
                    // Dividing by Columns - 1 makes the last column land on 1: x runs 0, 1/7 ...
                    // 1, and y is 0 or 1.
                    var place = new Vector2(column / (float)(Columns - 1), row);
                    grid.AppendVertex(new MeshVertex { Position = new(place, 0), Uv0 = new(place, 0, 0) });
                }
        return geometry.PushToMesh(new Mesh("Health Bar"));
    }

    protected override void OnAfterFrame()
    {
        UpdateSystemBindings();
        var now = Clock.Time;
        matrices.Clear();
        foreach (var batch in Batches)
            for (var i = 0; i < batch.Instances.Count; i++)
            {
                var bar = batch.Instances[i];
                if (!bar.IsValid)
                    continue;
                if (now > bar.EndTime)
                {
                    // The slot is overwritten rather than removed, so the bars after it keep their
                    // indices.
                    batch.Instances[i] = Instance.Invalid;
                    continue;
                }
                var (points, most) = (bar.HitPoints!.HitPoints, bar.HitPoints.MaxHitPoints);
                // Must come before matrices.Add, since the count is the index that both lists
                // share. With 30 of 120 points, half a second after StartTime, the vector is
                // (0.25, 1, 0.5, 1).
                _instanceVectors[matrices.Count] = new(
                    MathF.Max(points, 0f) / most, most > SmallBarPoints ? 1 : SmallBar, Scalar.Clamp01(now - bar.StartTime), 1);
                matrices.Add(Matrix.Moved(bar.Position));
                if (matrices.Count == InstanceMaxCount)
                    DrawRun();
            }
        if (matrices.Count > 0)
            DrawRun();
    }

    private void DrawRun()
    {
        _properties ??= new();
        _properties.SetVectorArray(Sizes, _instanceVectors);
        DrawMeshInstanced(_mesh!, 0, Material!, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(matrices), _properties, Shadows.None);
        // Restarts the index at 0, so the next run overwrites the vectors of this one.
        matrices.Clear();
    }
}
