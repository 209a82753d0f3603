namespace Kelmora.Engine.Graphics;

/// <summary>
/// Draws without scene objects, for this frame only, by every camera that shows the layer. Matrices and
/// properties are copied at the call, so both may be refilled for the next.
/// </summary>
public static class Draw
{
    /// <summary>What was asked for since the frame began.</summary>
    public static DrawQueue Queue { get; } = new();

    public static void Mesh(Mesh mesh, int subMesh, Material material, in Matrix matrix, PropertySet? properties = null,
        int layer = 0, Shadows shadows = Shadows.CastAndReceive) =>
        Queue.Add(mesh, subMesh, material, new ReadOnlySpan<Matrix>(in matrix), properties, layer, shadows);

    /// <summary>Any number of instances. Arrays in the properties are read by instance number.</summary>
    public static void Instanced(Mesh mesh, int subMesh, Material material, ReadOnlySpan<Matrix> matrices, PropertySet? properties = null,
        int layer = 0, Shadows shadows = Shadows.CastAndReceive) =>
        Queue.Add(mesh, subMesh, material, matrices, properties, layer, shadows);

    /// <summary>
    /// As many instances as the card itself wrote into the arguments: index count, instance count, first index,
    /// base vertex, first instance. The shader places them; only the bounds decide whether they are in view.
    /// </summary>
    public static void Indirect(Mesh mesh, int subMesh, Material material, Bounds bounds, GraphicsBuffer arguments, int byteOffset = 0,
        PropertySet? properties = null, int layer = 0, Shadows shadows = Shadows.CastAndReceive) =>
        Queue.AddIndirect(mesh, subMesh, material, bounds, arguments, byteOffset, properties, layer, shadows);
}
