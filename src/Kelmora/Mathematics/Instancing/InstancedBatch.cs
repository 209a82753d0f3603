namespace Kelmora.Mathematics;

/// <summary>
/// Keeps instances of templates for a subclass to draw, such as health bars and ground markers. An instance that ends
/// keeps its slot for a while, so that it can fade out.
/// </summary>
public partial class InstancedBatch<InstanceT> : InstancedMesh where InstanceT : struct, IBatchInstance
{
    /// <summary>The batches, one for each template, in the order of their creation.</summary>
    [NotAuthored] public readonly List<Batch> Batches = [];

    private readonly List<BatchItemInstance> _batchItemInstances = [];

    public Batch RequireBatch(SceneObject template)
    {
        foreach (var batch in Batches)
        {
            if (batch.Prefab == template)
                return batch;
        }

        var created = new Batch(template, BuildMeshData(template, bakeTransforms: true));
        Batches.Add(created);
        return created;
    }

    /// <summary>
    /// Creates an instance of a template; null stands for the default one. Returns an invalid reference when there is
    /// neither.
    /// </summary>
    public Reference CreateInstance(SceneObject? template)
    {
        if (!template.IsAlive())
            template = GetDefaultMesh();
        return template.IsAlive() ? CreateInstance(RequireBatch(template)) : Reference.Invalid;
    }

    public Reference CreateInstance(Batch batch)
    {
        var slot = batch.Instances.Count - 1;
        while (slot >= 0 && batch.Instances[slot].IsValid)
            slot--;
        if (slot < 0)
        {
            slot = batch.Instances.Count;
            batch.Instances.Add(default);
        }

        batch.Instances[slot] = CreateDefaultInstance(batch);
        return new Reference(batch, slot);
    }

    public void RemoveInstance(ref Reference reference) => reference.Batch!.RemoveInstance(ref reference);

    /// <summary>Moves the instances that are bound to items. Has to be called in each frame before drawing.</summary>
    protected void UpdateSystemBindings()
    {
        for (var i = 0; i < _batchItemInstances.Count;)
        {
            var item = _batchItemInstances[i];
            if (item.System.IsAlive() && item.System.GetPosition(item.ItemId) is { } position)
            {
                var reference = item.Reference;
                reference.Position = position;
                i++;
            }
            else
            {
                ReleaseSystemInstance(i);
                _batchItemInstances.RemoveAt(i);
            }
        }
    }

    /// <summary>Creates an instance that follows an item of a system, or ends the first one that follows it.</summary>
    public void RegisterSystemInstance(IBatchItemSystem system, uint itemId, SceneObject? template, bool enable)
    {
        if (enable)
        {
            var reference = CreateInstance(template);
            if (reference.IsValid)
                _batchItemInstances.Add(new BatchItemInstance(system, itemId, reference));
            return;
        }

        for (var i = 0; i < _batchItemInstances.Count; i++)
        {
            // Items of different systems can have the same id.
            if (_batchItemInstances[i].ItemId != itemId || !ReferenceEquals(_batchItemInstances[i].System, system))
                continue;
            ReleaseSystemInstance(i);
            _batchItemInstances.RemoveAt(i);
            return;
        }
    }

    protected virtual InstanceT CreateDefaultInstance(Batch batch) =>
        new() { StartTime = Clock.Time, EndTime = float.MaxValue };

    protected virtual SceneObject? GetDefaultMesh() => null;

    private void ReleaseSystemInstance(int i)
    {
        var reference = _batchItemInstances[i].Reference;
        reference.Dispose();
    }

    private readonly record struct BatchItemInstance(IBatchItemSystem System, uint ItemId, Reference Reference);
}
