/*
 * Draws the selected entities' rings as instances of one small mesh, and then the flags. DrawRings
 * fills matrices and _instanceVectors in parallel, one slot per living entity, and DrawRun sends
 * them off whenever they are full and once more at the end. The mesh is made when a ring is first
 * needed and then kept, so a later change of Filled does not reach it.
 */
using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;
using Kelmora.Input;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Draws a ring on the ground around each selected entity.</summary>
[FrameOrder(FrameOrders.Marks)]
public sealed partial class SelectionMesh : InstancedMesh
{
    private const int Quarters = 4;
    private const int Steps = 5;
    private const float InnerRadius = 0.15f;
    private const float RingWidth = 0.1f;

    // The ring lies a little inside the ground that an entity covers.
    private const float Inset = 0.1f;

    private static readonly PropertyId SizesId = "_Sizes";
    /// <summary>
    /// In the order of the quarters, where 0 is the negative side: quarter 0 spans -X to -Z and so
    /// gets (0, 0).
    /// </summary>
    private static readonly Vector2[] Corners = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];

    public Play? Play;
    public Material? Material;

    /// <summary>True to colour the ground inside the ring as well.</summary>
    public bool Filled;

    public SceneObject? FlagMarkerTemplate;

    private readonly Vector4[] _instanceVectors = new Vector4[InstanceMaxCount];
    private Mesh? _mesh;
    private PropertySet? _properties;

    private SelectionManager? SelectionManager => Play?.World?.Selection;

    /// <summary>
    /// Makes a small ring of four quarters. The shader moves each quarter to a corner of the entity, which stretches the sides
    /// between them.
    /// </summary>
    public Mesh GenerateMesh()
    {
        using var geometry = new GeoGenerator(Geometry.Instance, normals: true, colors: false, uvs: 3);
        var batch = geometry.RequireBatch();
        for (var quarter = 0; quarter < Quarters; quarter++)
            for (var step = 0; step < Steps; step++)
            {
                // Dividing by Steps - 1 makes each quarter reach its full 90 degrees. Neighbouring
                // quarters thus have vertices at the same place but with different corners, and
                // can be pulled apart.
                var (sin, cos) = MathF.SinCos((step / (Steps - 1f) + quarter) * MathF.PI / 2);
                for (var ring = 0; ring < 2; ring++)
                    geometry.AppendVertex(new MeshVertex
                    {
                        Position = new Vector3(-cos, 0, -sin) * (InnerRadius + RingWidth * ring),
                        Normal = new(-cos, 0, -sin),
                        Uv0 = new(Corners[quarter], ring, 0),
                    });
            }
        var count = geometry.VertexCount;
        for (var v = 0; v < count; v += 2)
        {
            // Even vertices are inner, odd ones outer. Of the 40, number 38 wraps to 0 and closes
            // the ring; the step from 8 to 10 spans two quarters and becomes a side.
            var next = (v + 2) % count;
            batch.AddIndices([v + 1, v, next, v + 1, next, next + 1], 0);
        }
        // A fan from vertex 0 over the inner vertices, with the same winding as the ring. It
        // starts at 4, since 0 and 2 are the other corners of its first triangle.
        if (Filled)
            for (var v = 4; v < count; v += 2)
                batch.AddIndices([0, v, v - 2], 0);
        var mesh = geometry.PushToMesh(new Mesh("Selection Quad"));
        // Set by hand, because the vertices span only 0.5 before the shader moves them outwards.
        mesh.Bounds = new Bounds(default, new(5, 0, 5));
        return mesh;
    }

    protected override void OnAfterFrame()
    {
        DrawRings();
        DrawFlags();
    }

    private void DrawRings()
    {
        if (SelectionManager is not { Count: > 0 } selection || Material is null)
            return;
        _mesh ??= GenerateMesh();
        matrices.Clear();
        foreach (var entity in selection)
        {
            // A skipped entity takes no slot, since slots are counted by matrices and not by this
            // loop.
            if (!entity.IsAlive())
                continue;
            var size = GetFootprint(entity) - new Vector2(Inset);
            _instanceVectors[matrices.Count] = new(size, Scalar.Clamp01(selection.GetTimeSinceSelected(entity)), entity.SlotId);
            matrices.Add(entity.Transform.LocalToWorld);
            if (matrices.Count == InstanceMaxCount)
                DrawRun();
        }
        if (matrices.Count > 0)
            DrawRun();
    }

    private void DrawRun()
    {
        _properties ??= new();
        _properties.SetVectorArray(SizesId, _instanceVectors);
        // The span is a view of the list itself, so the list may only be cleared after the call.
        // Its length sets the number of rings, so old vectors beyond it are not used.
        DrawMeshInstanced(_mesh!, 0, Material!, CollectionsMarshal.AsSpan(matrices), _properties, Shadows.None);
        matrices.Clear();
    }

    /// <summary>
    /// An entity's own bounds come before those of its type. Without either, or with a null Type,
    /// it counts as 1 by 1.
    /// </summary>
    private static Vector2 GetFootprint(MonoEntity entity) => entity switch
    {
        IEntityBounds bounded => bounded.LocalBounds.Size,
        IEntityTyped { Type: { } type } => type.Bounds.Size,
        _ => Vector2.One,
    };
}
