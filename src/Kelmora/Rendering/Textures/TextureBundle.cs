using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The pictures of one surface.</summary>
public sealed class TextureBundle : Asset
{
    public Texture? BaseColor;
    public Texture? Normals;
    public Texture? Attributes;

    /// <summary>Stands for the bundle as a whole, whichever of its pictures is asked about.</summary>
    public int GetHash(Texture? texture) => InstanceId;

    public override int GetHashCode() => unchecked(GetHash(BaseColor) + GetHash(Normals) + GetHash(Attributes));
}
