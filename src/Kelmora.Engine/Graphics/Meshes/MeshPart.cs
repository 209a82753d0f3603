namespace Kelmora.Engine.Graphics;

/// <summary>One sub-mesh, placed, as a piece of a combined mesh.</summary>
public readonly record struct MeshPart(Mesh Mesh, int SubMesh, Matrix Matrix);
