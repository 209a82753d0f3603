namespace Kelmora.Engine.Graphics;

/// <summary>One order to the card: a sub-mesh at a run of the instances that were set last.</summary>
internal readonly record struct DrawCommand(Mesh Mesh, int SubMesh, Material Material, PropertySet? Properties, int FirstInstance, int Count)
{
    /// <summary>The pass of a shader that only leaves depth behind.</summary>
    public const int DepthPass = -1;

    public int Pass { get; init; }
    public bool ReceivesShadows { get; init; }

    /// <summary>An odd number of axes points backwards, which turns front faces round.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>In place of the instances: what the card wrote itself.</summary>
    public GraphicsBuffer? Arguments { get; init; }
    public int ArgumentsOffset { get; init; }
}
