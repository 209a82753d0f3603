namespace Kelmora.Engine.Graphics;

/// <summary>A draw that a <see cref="HeadlessDevice"/> has recorded, with the matrices of its instances.</summary>
public readonly record struct RecordedDraw(RenderTexture? Target, Mesh Mesh, int SubMesh, Material Material, PropertySet? Properties, Matrix[] Matrices,
    bool IsDepthOnly);
