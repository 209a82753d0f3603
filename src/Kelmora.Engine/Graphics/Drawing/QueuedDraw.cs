namespace Kelmora.Engine.Graphics;

/// <summary>One draw of this frame. Its matrices are in the <see cref="DrawQueue"/>.</summary>
public readonly record struct QueuedDraw(
    Mesh Mesh, int SubMesh, Material Material, PropertySet? Properties, int FirstMatrix, int Count, int Layer, Shadows Shadows)
{
    /// <summary>The buffer with the arguments of an indirect draw, which has no matrices; otherwise null.</summary>
    public GraphicsBuffer? Arguments { get; init; }
    public int ArgumentsOffset { get; init; }

    /// <summary>The box in the world around an indirect draw.</summary>
    public Bounds Bounds { get; init; }
}
