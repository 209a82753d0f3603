namespace Kelmora.Engine.Graphics;

/// <summary>A single draw call: a part of a mesh, at a range of the matrices that were last set.</summary>
internal readonly record struct DrawCommand(Mesh Mesh, int SubMesh, Material Material, PropertySet? Properties, int FirstInstance, int Count)
{
    /// <summary>The pass of a shader that writes only depth.</summary>
    public const int DepthPass = -1;

    public int Pass { get; init; }
    public bool ReceivesShadows { get; init; }

    /// <summary>True when the instances are mirrored, which turns the winding of their front faces round.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>
    /// The buffer with the arguments of an indirect draw, or null when the instances are given by matrices.
    /// </summary>
    public GraphicsBuffer? Arguments { get; init; }
    public int ArgumentsOffset { get; init; }
}
