namespace Kelmora.Engine.Graphics;

/// <summary>One draw of this frame; its matrices lie in the queue.</summary>
public readonly record struct QueuedDraw(
    Mesh Mesh, int SubMesh, Material Material, PropertySet? Properties, int FirstMatrix, int Count, int Layer, Shadows Shadows)
{
    /// <summary>The arguments of an indirect draw, which has no matrices.</summary>
    public GraphicsBuffer? Arguments { get; init; }
    public int ArgumentsOffset { get; init; }

    /// <summary>The place of an indirect draw.</summary>
    public Bounds Bounds { get; init; }
}
