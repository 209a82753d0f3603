namespace Kelmora.Engine.Graphics;

/// <summary>
/// Instances that stay where they are until removed, drawn every frame without being submitted again.
/// Disposing leaves the scene.
/// </summary>
public sealed class InstanceBatches : IDisposable
{
    internal static readonly List<InstanceBatches> Live = [];

    internal readonly List<InstanceBatch> Batches = [];
    internal readonly VisibleInstances Visible = new();

    public InstanceBatches(IInstanceCulling culling)
    {
        Culling = culling;
        Live.Add(this);
    }

    public IInstanceCulling Culling { get; }

    public int Count => Batches.Count;

    /// <summary>Adds a batch as the last one, with a copy of its matrices.</summary>
    public void Add(Mesh mesh, int subMesh, Material material, in Bounds bounds, ReadOnlySpan<Matrix> matrices,
        PropertySet? properties = null, int layer = 0, Shadows shadows = Shadows.CastAndReceive)
    {
        var batch = new InstanceBatch(matrices.Length)
        {
            Mesh = mesh, SubMesh = subMesh, Material = material, Bounds = bounds, Properties = properties, Layer = layer, Shadows = shadows,
        };
        matrices.CopyTo(batch.Matrices);
        Batches.Add(batch);
    }

    /// <summary>Later batches move down by one.</summary>
    public void RemoveAt(int batch) => Batches.RemoveAt(batch);

    public void Clear() => Batches.Clear();

    public void Dispose()
    {
        Live.Remove(this);
        Batches.Clear();
    }
}
