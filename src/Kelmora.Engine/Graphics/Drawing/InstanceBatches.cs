namespace Kelmora.Engine.Graphics;

/// <summary>
/// Instances that stay in their places and are drawn every frame until they are removed. Disposing this removes all of
/// them.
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

    /// <summary>Adds a batch after the others, with a copy of its matrices.</summary>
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

    /// <summary>Removes a batch; the indices of later ones become smaller by one.</summary>
    public void RemoveAt(int batch) => Batches.RemoveAt(batch);

    public void Clear() => Batches.Clear();

    public void Dispose()
    {
        Live.Remove(this);
        Batches.Clear();
    }
}
