/*
 * Keeps trails in batches by texture and layer, each with its own material and mesh. AddInstance,
 * RemoveInstance and MarkDirty note the batch in _invalidBatches; OnAfterFrame rebuilds each noted
 * batch once, however many changes a frame brought, and then draws the batches that still have
 * something to show. Rebuild also drops faded trails, and writes the rest through one Geometry
 * that the batches share. Callers hold an InstanceReference, which GetInstanceIndex turns into the
 * present index, as indices shift when trails are removed.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>
/// Draws the trails of all bullets. The graphics card moves them by the times in their vertices, so the mesh is only built again
/// when a trail is added, removed or changed.
/// </summary>
public sealed partial class BulletsMesh : Component
{
    private const float TileLength = 3;

    /// <summary>Added to the bounds on all sides, because trails have a width.</summary>
    private const float BoundsMargin = 1;

    private static readonly PropertyId StretchTimeId = "_StretchTime";
    private static readonly PropertyId BaseTimeId = "_BaseTime";

    /// <summary>The material that is copied for each texture.</summary>
    public Material? SplatMaterial;

    /// <summary>The length of a trail, in seconds of flight.</summary>
    public float DefaultStretchTime = 0.1f;

    private readonly Dictionary<BatchKey, Batch> _batches = [];
    private readonly HashSet<Batch> _invalidBatches = [];
    private Geometry? _geometry;
    private int _nextId;

    public InstanceReference AddInstance(Instance instance)
    {
        var batch = RequireBatch(instance.Sprite.Texture, instance.Layer);
        // Ids rise and trails are added at the end, which keeps the list sorted for the search in
        // GetInstanceIndex.
        instance.Id = _nextId++;
        batch.Instances.Add(instance);
        _invalidBatches.Add(batch);
        return new(batch, instance.Id);
    }

    public void RemoveInstance(InstanceReference reference)
    {
        if (GetInstanceIndex(reference) is not (var index and >= 0))
            return;
        reference.Batch!.Instances.RemoveAt(index);
        _invalidBatches.Add(reference.Batch);
    }

    /// <summary>The index of a trail in its batch; -1 when it is gone.</summary>
    public static int GetInstanceIndex(InstanceReference reference)
    {
        if (reference.Batch is not { Instances: var instances })
            return -1;
        // Binary search by id. With ids 3, 7 and 9, a search for 8 looks at 7, then at 9, and ends
        // with -1.
        for (int low = 0, high = instances.Count - 1; low <= high;)
        {
            var middle = (low + high) / 2;
            var id = instances[middle].Id;
            if (id == reference.Id)
                return middle;
            if (id < reference.Id)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return -1;
    }

    /// <summary>Has to be called after a trail was changed in its batch.</summary>
    public void MarkDirty(InstanceReference reference)
    {
        if (reference.Batch is { } batch)
            _invalidBatches.Add(batch);
    }

    public Batch RequireBatch(Texture texture, int layer)
    {
        // A batch keeps the stretch time it was created with, so a later change of
        // DefaultStretchTime reaches new batches only. SplatMaterial has to be set before a batch
        // is created.
        var key = new BatchKey(texture, layer);
        if (_batches.TryGetValue(key, out var batch))
            return batch;
        var material = new Material(SplatMaterial!) { MainTexture = texture };
        material.SetFloat(StretchTimeId, DefaultStretchTime);
        _batches.Add(key, batch = new(material, DefaultStretchTime));
        return batch;
    }

    protected override void OnAfterFrame()
    {
        foreach (var batch in _invalidBatches)
            Rebuild(batch);
        _invalidBatches.Clear();
        // Faded trails stay in the list until the next rebuild, so the end time of the batch stops
        // the drawing.
        foreach (var (key, batch) in _batches)
            if (batch.Instances.Count > 0 && Clock.Time <= batch.EndTime && batch.Mesh is { SubMeshCount: > 0 } mesh)
                Draw.Mesh(mesh, 0, batch.Material, Matrix.Identity, null, key.Layer, Shadows.None);
    }

    private void Rebuild(Batch batch)
    {
        if (_geometry is null)
        {
            _geometry = new();
            _geometry.RequireNormals(true);
            _geometry.RequireColors(true);
            _geometry.RequireUvChannel(true, 0, 2);
            _geometry.RequireUvChannel(true, 1, 4);
        }
        batch.EndTime = float.MinValue;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        var indices = _geometry.RequireBatch(null);
        for (var i = 0; i < batch.Instances.Count;)
        {
            var bullet = batch.Instances[i];
            // The tail follows the head: a trail that ends at 10 with a stretch time of 0.1 is
            // kept until 10.1.
            var gone = bullet.EndTime + batch.StretchTime;
            if (Clock.Time > gone)
            {
                // Removal in place keeps the order of the ids; i stays, as the next trail has
                // moved to it.
                batch.Instances.RemoveAt(i);
                continue;
            }
            i++;
            batch.EndTime = MathF.Max(batch.EndTime, gone);
            Append(_geometry, indices, bullet);
            // A Delta of 20 over 0.5 seconds ends 10 from the start.
            var end = bullet.Position + (bullet.UVMode == UVModes.TileH ? bullet.Delta : bullet.Delta * bullet.Duration);
            min = Vector3.Min(min, Vector3.Min(bullet.Position, end));
            max = Vector3.Max(max, Vector3.Max(bullet.Position, end));
        }
        batch.Mesh ??= new Mesh(batch.Material.Name);
        // The ages in the vertices are those of this moment, so its time is stored with them. One
        // time serves the whole batch, which is why its trails are all written again together.
        batch.Material.SetFloat(BaseTimeId, Clock.TimeInHour);
        _geometry.PushToMesh(batch.Mesh);
        _geometry.Clear();
        // Without trails, min and max still hold their extreme start values.
        if (batch.Instances.Count > 0)
            batch.Mesh.Bounds = Bounds.FromMinMax(min - new Vector3(BoundsMargin), max + new Vector3(BoundsMargin));
    }

    private static void Append(Geometry geometry, Geometry.Batch indices, in Instance bullet)
    {
        if (bullet.UVMode == UVModes.Normal)
        {
            Append(geometry, indices, bullet, bullet.Delta, 0);
            return;
        }
        var length = bullet.Delta.Length();
        // The negated test turns away NaN as well as zero, for which no direction can be computed.
        if (!(length / TileLength > 0))
            return;
        var start = 0f;
        do
        {
            Append(geometry, indices, bullet, bullet.Delta * 0.1f, start);
            start += TileLength;
        }
        while (start < length / TileLength);
    }

    private static void Append(Geometry geometry, Geometry.Batch indices, in Instance bullet, Vector3 normal, float tile)
    {
        // The triangles of a sprite count from 0, so they are shifted by the vertices already
        // there. This has to be read before new ones are appended.
        var first = geometry.Vertices.Count;
        foreach (var index in bullet.Sprite.Triangles)
            indices.Add(first + index);

        var outer = bullet.Sprite.TexRect;
        var direction = bullet.UVMode == UVModes.TileH ? bullet.Delta / bullet.Delta.Length() : default;
        foreach (var uv in bullet.Sprite.TexCoords)
        {
            // Turns texture coordinates into 0 to 1 within the sprite: with a rectangle from 0.25
            // to 0.5, 0.375 gives 0.5.
            var u = Mathf2.Unlerp(outer.XMin, outer.XMax, uv.X);
            var v = Mathf2.Unlerp(outer.YMin, outer.YMax, uv.Y);
            geometry.AppendVertex(new MeshVertex
            {
                Position = bullet.Position + direction * (tile + TileLength * u),
                Normal = normal,
                Color = bullet.Color,
                Uv0 = new(uv, 0, 0),
                Uv1 = new(u, v, Clock.Time - bullet.BeginTime, bullet.Duration),
            });
        }
    }
}
