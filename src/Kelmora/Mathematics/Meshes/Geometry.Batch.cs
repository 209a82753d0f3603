using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

partial class Geometry
{
    /// <summary>The indices drawn with one material. Without one it is free, or the default batch.</summary>
    public class Batch
    {
        public readonly List<uint> Indices = [];
        public Material? Material;
        public PrimitiveKind Topology;

        public void Add(int i) => Indices.Add((uint)i);

        public void AddIndices(ReadOnlySpan<int> indices, int offset)
        {
            Indices.EnsureCapacity(Indices.Count + indices.Length);
            foreach (int i in indices)
                Indices.Add((uint)(i + offset));
        }
    }

    /// <summary>The batch of a material, or none. A destroyed material is none.</summary>
    public Batch? GetBatch(Material? mat)
    {
        foreach (Batch batch in Batches)
        {
            if (ReferenceEquals(OrNone(batch.Material), OrNone(mat)))
                return batch;
        }

        return null;

        static Material? OrNone(Material? material) => material.IsAlive() ? material : null;
    }

    /// <summary>The batch of a material, made from a free one or anew.</summary>
    public Batch RequireBatch(Material? mat)
    {
        Batch? batch = GetBatch(mat) ?? GetBatch(null);
        if (batch is null)
            Batches.Add(batch = new Batch());
        batch.Material = mat;
        return batch;
    }

    /// <summary>How many batches are drawn.</summary>
    public int GetBatchCount()
    {
        if (Batches.Count == 0 || Batches[0].Indices.Count == 0)
            return 0;
        int count = 1;
        while (count < Batches.Count && Batches[count].Material.IsAlive())
            count++;
        return count;
    }
}
