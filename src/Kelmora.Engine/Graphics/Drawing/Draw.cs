namespace Kelmora.Engine.Graphics;

/// <summary>
/// Draws meshes without scene objects, for this frame only, in every camera that shows their layer. Matrices and
/// properties are copied by the call, so the caller can reuse them for the next one.
/// </summary>
public static class Draw
{
    /// <summary>The draws requested since the frame began.</summary>
    public static DrawQueue Queue { get; } = new();

    public static void Mesh(Mesh mesh, int subMesh, Material material, in Matrix matrix, PropertySet? properties = null,
        int layer = 0, Shadows shadows = Shadows.CastAndReceive) =>
        Queue.Add(mesh, subMesh, material, new ReadOnlySpan<Matrix>(in matrix), properties, layer, shadows);

    /// <summary>
    /// Draws a mesh once for each matrix. Arrays in the properties are read by the number of the instance.
    /// </summary>
    public static void Instanced(Mesh mesh, int subMesh, Material material, ReadOnlySpan<Matrix> matrices, PropertySet? properties = null,
        int layer = 0, Shadows shadows = Shadows.CastAndReceive) =>
        Queue.Add(mesh, subMesh, material, matrices, properties, layer, shadows);

    /// <summary>
    /// Draws as many instances as a compute shader has written into the arguments: index count, instance count, first
    /// index, base vertex, first instance. The shader places the instances, so only the bounds decide whether they are
    /// in view.
    /// </summary>
    public static void Indirect(Mesh mesh, int subMesh, Material material, Bounds bounds, GraphicsBuffer arguments, int byteOffset = 0,
        PropertySet? properties = null, int layer = 0, Shadows shadows = Shadows.CastAndReceive) =>
        Queue.AddIndirect(mesh, subMesh, material, bounds, arguments, byteOffset, properties, layer, shadows);
}
