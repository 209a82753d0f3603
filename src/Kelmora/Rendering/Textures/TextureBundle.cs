using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>The textures of one surface.</summary>
public sealed class TextureBundle : Asset
{
    public Texture? BaseColor;
    public Texture? Normals;
    public Texture? Attributes;

    /// <summary>The hash of the whole bundle, which is the same for each of its textures.</summary>
    public int GetHash(Texture? texture) => InstanceId;

    public override int GetHashCode() => unchecked(GetHash(BaseColor) + GetHash(Normals) + GetHash(Attributes));
}
