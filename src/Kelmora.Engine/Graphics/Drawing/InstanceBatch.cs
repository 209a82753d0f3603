namespace Kelmora.Engine.Graphics;

/// <summary>One kind of thing at many fixed places, as part of an <see cref="InstanceBatches"/>.</summary>
public sealed class InstanceBatch
{
    internal readonly Matrix[] Matrices;

    internal InstanceBatch(int count) => Matrices = new Matrix[count];

    public required Mesh Mesh { get; init; }
    public required int SubMesh { get; init; }
    public required Material Material { get; init; }

    /// <summary>The box around all instances: outside it nobody is asked.</summary>
    public required Bounds Bounds { get; init; }
    public required PropertySet? Properties { get; init; }
    public required int Layer { get; init; }
    public required Shadows Shadows { get; init; }

    public int Count => Matrices.Length;
}
