namespace Kelmora.Engine.Graphics;

/// <summary>Where a sub-mesh lies in the mesh's joint index list. <see cref="BaseVertex"/> is added to each index.</summary>
public readonly record struct SubMesh(int IndexStart, int IndexCount, int BaseVertex, PrimitiveKind Kind);
