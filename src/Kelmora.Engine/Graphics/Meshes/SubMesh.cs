namespace Kelmora.Engine.Graphics;

/// <summary>
/// The range of a sub-mesh in the mesh's list of all indices. <see cref="BaseVertex"/> is added to each index.
/// </summary>
public readonly record struct SubMesh(int IndexStart, int IndexCount, int BaseVertex, PrimitiveKind Kind);
