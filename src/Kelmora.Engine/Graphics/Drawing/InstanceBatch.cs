namespace Kelmora.Engine.Graphics;

/// <summary>A mesh at many fixed places, as a part of an <see cref="InstanceBatches"/>.</summary>
public sealed class InstanceBatch
{
    internal readonly Matrix[] Matrices;

    internal InstanceBatch(int count) => Matrices = new Matrix[count];

    public required Mesh Mesh { get; init; }
    public required int SubMesh { get; init; }
    public required Material Material { get; init; }

    /// <summary>The box around all instances, to which the shadows of the sun are fitted.</summary>
    public required Bounds Bounds { get; init; }
    public required PropertySet? Properties { get; init; }
    public required int Layer { get; init; }
    public required Shadows Shadows { get; init; }

    public int Count => Matrices.Length;
}
