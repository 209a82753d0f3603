using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

partial class Geometry
{
    /// <summary>The indices drawn with one material. A batch without a material is free, or the default one.</summary>
    public class Batch
    {
        public readonly List<uint> Indices = [];
        public Material? Material;
        public PrimitiveKind Topology;

        public void Add(int i) => Indices.Add((uint)i);

        public void AddIndices(ReadOnlySpan<int> indices, int offset)
        {
            Indices.EnsureCapacity(Indices.Count + indices.Length);
            foreach (var i in indices)
                Indices.Add((uint)(i + offset));
        }
    }

    /// <summary>The batch of a material, or null. A destroyed material counts as null.</summary>
    public Batch? GetBatch(Material? mat)
    {
        foreach (var batch in Batches)
        {
            if (ReferenceEquals(OrNone(batch.Material), OrNone(mat)))
                return batch;
        }

        return null;

        static Material? OrNone(Material? material) => material.IsAlive() ? material : null;
    }

    /// <summary>The batch of a material. If there is none, a free or a new batch gets the material.</summary>
    public Batch RequireBatch(Material? mat)
    {
        var batch = GetBatch(mat) ?? GetBatch(null);
        if (batch is null)
            Batches.Add(batch = new Batch());
        batch.Material = mat;
        return batch;
    }

    /// <summary>The number of batches that are drawn.</summary>
    public int GetBatchCount()
    {
        if (Batches.Count == 0 || Batches[0].Indices.Count == 0)
            return 0;
        var count = 1;
        while (count < Batches.Count && Batches[count].Material.IsAlive())
            count++;
        return count;
    }
}
