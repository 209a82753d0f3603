namespace Kelmora.Engine.Graphics;

/// <summary>A sub-mesh and its placement, as a part of a combined mesh.</summary>
public readonly record struct MeshPart(Mesh Mesh, int SubMesh, Matrix Matrix);
