namespace Kelmora.Engine.Interface;

/// <summary>One vertex as those who build meshes by hand give it.</summary>
public record struct InterfaceVertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector4 Tangent;
    public Color32 Color;
    public Vector4 TexCoord0;
    public Vector4 TexCoord1;
    public Vector4 TexCoord2;
    public Vector4 TexCoord3;
}
