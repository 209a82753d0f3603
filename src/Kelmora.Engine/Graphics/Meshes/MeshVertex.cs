namespace Kelmora.Engine.Graphics;

/// <summary>
/// Everything that a generated mesh can store for one vertex; channels that the mesh doesn't use are left out.
/// </summary>
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector4 Tangent;
    public Color32 Color;
    public Vector4 Uv0;
    public Vector4 Uv1;
    public Vector4 Uv2;
    public Vector4 Uv3;

    public MeshVertex(Vector3 position, Vector2 uv0 = default)
    {
        Position = position;
        Color = Color32.White;
        Uv0 = new Vector4(uv0, 0, 0);
    }
}
